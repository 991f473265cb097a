#include "base/Fields.h"

void Field::Read(const void* object, const Use& use) const {
    if (mRead) {
        mRead(object, use);
    } else {
        use(Find(object));
    }
}

bool Field::Write(void* object, const Change& change) const {
    if (!IsSettable()) return false;
    return mChange ? mChange(object, change) : change(Find(object));
}

Value Field::Get(const void* object) const {
    Value value;
    Read(object, [&](const void* field) {
        const FieldType* inner = type;
        while (auto* optional = dynamic_cast<const OptionalType*>(inner)) {
            field = optional->Find(field);
            if (!field) return;
            inner = &optional->GetInner();
        }
        if (auto* plain = dynamic_cast<const PlainType*>(inner)) value = plain->Get(field);
        if (auto* reference = dynamic_cast<const ReferenceType*>(inner)) value = reference->Get(field);
    });
    return value;
}

bool Field::Set(void* object, const Value& value) const {
    return Write(object, [&](void* field) {
        const FieldType* inner = type;
        while (auto* optional = dynamic_cast<const OptionalType*>(inner)) {
            if (value.IsNothing()) return optional->Reset(field), true;
            field = optional->Emplace(field);
            inner = &optional->GetInner();
        }
        if (auto* plain = dynamic_cast<const PlainType*>(inner)) return plain->Set(field, value);
        auto* reference = dynamic_cast<const ReferenceType*>(inner);
        return reference && reference->Set(field, value.ToObject());
    });
}

const Field* FieldTable::Find(std::string_view name) const {
    auto found = mIndexes.find(name);
    return found == mIndexes.end() ? nullptr : &mFields[found->second];
}

Fields& Fields::Add(std::string_view name, const FieldType& type, void* field) {
    Field& entry = Insert(name);
    entry = {};
    entry.name = name;
    entry.type = &type;
    entry.mOffset = static_cast<char*>(field) - mObject;
    return *this;
}

Field& Fields::Insert(std::string_view name) {
    for (Field& field : mTable->mFields) {
        if (field.name == name) return field;
    }
    Field& field = mTable->mFields.emplace_back();
    field.name = name;
    return field;
}

Fields::Table Fields::Finish() {
    for (std::size_t i = 0; i < mTable->mFields.size(); ++i) mTable->mIndexes[mTable->mFields[i].name] = i;
    return std::move(mTable);
}

Fields::Table& Fields::FindTable(const std::type_info& type) {
    // Records are read on worker threads too; each thread describes the types it meets.
    thread_local std::unordered_map<std::type_index, Table> tables;
    return tables[type];
}

#include "base/Fields.h"

namespace {

Value GetValue(const FieldType& type, const void* field) {
    switch (type.GetKind()) {
        case FieldType::Kind::Plain:
            return static_cast<const PlainType&>(type).Get(field);
        case FieldType::Kind::Reference:
            return static_cast<const ReferenceType&>(type).Get(field);
        case FieldType::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            const void* inner = optional.Find(field);
            return inner ? GetValue(optional.GetInner(), inner) : Value();
        }
        default:
            return {};
    }
}

bool SetValue(const FieldType& type, void* field, const Value& value) {
    switch (type.GetKind()) {
        case FieldType::Kind::Plain:
            return static_cast<const PlainType&>(type).Set(field, value);
        case FieldType::Kind::Reference:
            return static_cast<const ReferenceType&>(type).Set(field, value.ToObject());
        case FieldType::Kind::Optional: {
            const auto& optional = static_cast<const OptionalType&>(type);
            if (value.IsNothing()) return optional.Reset(field), true;
            if (void* inner = const_cast<void*>(optional.Find(field))) {
                return SetValue(optional.GetInner(), inner, value);
            }
            if (SetValue(optional.GetInner(), optional.Emplace(field), value)) return true;
            optional.Reset(field);
            return false;
        }
        default:
            return false;
    }
}

}  // namespace

void field_types::FailArgument() { throw std::invalid_argument("an argument of the wrong type"); }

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
    Read(object, [&](const void* field) { value = GetValue(*type, field); });
    return value;
}

bool Field::Set(void* object, const Value& value) const {
    return Write(object, [&](void* field) { return SetValue(*type, field, value); });
}

const Field* FieldTable::Find(std::string_view name) const {
    auto found = mIndexes.find(name);
    return found == mIndexes.end() ? nullptr : &mFields[found->second];
}

std::vector<std::string> FieldTable::GetNames(bool areOperations) const {
    std::vector<std::string> names;
    for (const Field& field : mFields) {
        if (field.IsOperation() == areOperations) names.push_back(field.name);
    }
    return names;
}

Fields& Fields::Add(std::string_view name, const FieldType& type, void* field) {
    Field& entry = Insert(name);
    entry.type = &type;
    entry.mOffset = static_cast<char*>(field) - mObject;
    return *this;
}

std::size_t Fields::IndexOf(std::string_view name) const {
    const auto& fields = mTable->mFields;
    auto place =
        std::find_if(fields.begin(), fields.end(), [&](const Field& field) { return field.name == name; });
    return static_cast<std::size_t>(place - fields.begin());
}

Field& Fields::Insert(std::string_view name) {
    mLast = IndexOf(name);
    if (mLast == mTable->mFields.size()) mTable->mFields.emplace_back();
    Field& field = mTable->mFields[mLast] = {};
    field.name = name;
    return field;
}

Fields::Table Fields::Finish() {
    for (std::size_t i = 0; i < mTable->mFields.size(); ++i) mTable->mIndexes[mTable->mFields[i].name] = i;
    return std::move(mTable);
}

void Fields::CheckSame(const FieldTable& first, const FieldTable& now, const std::type_info& type) {
    const auto isSame = [](const Field& a, const Field& b) {
        return a.name == b.name && a.type == b.type && a.mOffset == b.mOffset;
    };
    if (!std::ranges::equal(first.mFields, now.mFields, isSame)) {
        throw std::logic_error(std::string(type.name()) + " isn't described alike for each of its objects");
    }
}

Fields::Table& Fields::FindTable(const std::type_info& type) {
    // Records are read on worker threads too; each thread describes the types it meets.
    thread_local std::unordered_map<const std::type_info*, Table> tables;
    return tables[&type];
}

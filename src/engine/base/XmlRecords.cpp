/*
 * Fills a record from an XML document by matching attribute and element names with the record's
 * table of fields. ReadRecord and ReadField call each other for nested records, lists and
 * optionals, and plain values end in SetText. The first value that doesn't fit throws a
 * FormatError with its line, which leaves the record partly filled.
 */
#include "base/XmlRecords.h"

#include "base/DocumentForm.h"
#include "base/XmlDocument.h"

namespace {

// Nested records are read by recursion, so this bounds how much of the call stack a document can
// use.
constexpr int deepestNesting = 100;

[[noreturn]] void Fail(const XmlElement& element, const std::string& reason) {
    throw FormatError("line " + std::to_string(element.GetLine()) + ": " + reason);
}

void SetText(const XmlElement& element, const Field& field, const FieldType& type, void* target,
             std::string_view text) {
    // An optional is given an inner value first, and the text is then written into that. An
    // optional that the document doesn't mention is never touched.
    if (type.GetKind() == FieldType::Kind::Optional) {
        const auto& optional = static_cast<const OptionalType&>(type);
        return SetText(element, field, optional.GetInner(), optional.Emplace(target), text);
    }
    const bool isPlain = type.GetKind() == FieldType::Kind::Plain;
    // Two cases fall through to the error: text that doesn't parse, and a type that can't be
    // written as text, such as a list named by an attribute.
    if (isPlain && DocumentForm::SetFromText(static_cast<const PlainType&>(type), target, text)) return;
    Fail(element, "expected " + DocumentForm::GetName(type) + " in " + field.name);
}

class RecordReader {
public:
    explicit RecordReader(XmlRecords::AttributeElement attributeElement)
        : mAttributeElement(attributeElement) {}

    void ReadRecord(const XmlElement& element, const RecordType& type, void* record) {
        // Counts records, not lists or optionals. An exception leaves the count raised, which does
        // no harm because a reader serves a single document.
        if (++mDepth > deepestNesting) Fail(element, "nested too deeply");
        const FieldTable& table = type.GetTable(record);
        // Without a special element name both attributes and children are read, attributes first.
        // With the name "item", an <item> gives its attributes alone and other elements give their
        // children alone.
        if (!mAttributeElement || element.GetName() == *mAttributeElement)
            ReadAttributes(element, table, record);
        if (!mAttributeElement || element.GetName() != *mAttributeElement)
            ReadChildren(element, table, record);
        --mDepth;
    }

private:
    static void ReadAttributes(const XmlElement& element, const FieldTable& table, void* record) {
        for (const auto& [name, text] : element.GetAttributes()) {
            const Field* field = table.Find(name);
            if (!field) continue;
            field->Write(record, [&, value = text](void* target) {
                SetText(element, *field, *field->type, target, value);
                return true;
            });
        }
    }

    void ReadChildren(const XmlElement& element, const FieldTable& table, void* record) {
        for (const XmlElement& child : element.GetChildren()) {
            const Field* field = table.Find(child.GetName());
            // Unknown names are passed over, with all that is below them.
            if (!field) continue;
            field->Write(record, [&](void* target) {
                ReadField(child, *field, *field->type, target);
                return true;
            });
        }
    }

    void ReadField(const XmlElement& element, const Field& field, const FieldType& plainType, void* target) {
        const FieldType& type = DocumentForm::WithParts(plainType);
        switch (type.GetKind()) {
            case FieldType::Kind::Record:
                return ReadRecord(element, static_cast<const RecordType&>(type), target);
            case FieldType::Kind::Optional: {
                const auto& optional = static_cast<const OptionalType&>(type);
                // The same element is read again as the inner type, so an optional list or record
                // works like a plain one.
                return ReadField(element, field, optional.GetInner(), optional.Emplace(target));
            }
            case FieldType::Kind::List: {
                const auto& list = static_cast<const ListType&>(type);
                // Items from the initial value don't survive, so an empty element gives an empty
                // list. If the element occurs twice, the items of the later one replace the
                // earlier ones.
                list.Clear(target);
                for (const XmlElement& item : element.GetChildren()) {
                    // A field without an item name takes every child as an item, whatever it is
                    // called.
                    if (!field.itemName.empty() && item.GetName() != field.itemName) continue;
                    // The item is added first and then filled in place, which lets items be
                    // records or lists themselves.
                    ReadField(item, field, list.GetItemType(), list.Append(target));
                }
                return;
            }
            default:
                return SetText(element, field, type, target, element.GetText());
        }
    }

    XmlRecords::AttributeElement mAttributeElement;
    int mDepth = 0;
};

}  // namespace

void XmlRecords::ReadField(std::string_view text, std::string_view root, AttributeElement attributeElement,
                           const FieldType& type, void* record) {
    const XmlDocument document(text);
    const XmlElement element = document.GetRoot();
    if (element.GetName() != root) throw FormatError("expected the root element " + std::string(root));
    // The cast isn't checked, so `type` must describe a record, and `record` must point to an
    // object of that type.
    RecordReader(attributeElement).ReadRecord(element, static_cast<const RecordType&>(type), record);
}

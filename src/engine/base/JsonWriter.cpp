/*
 * Turns C++ objects into JSON by walking through their type descriptions, and joins objects that
 * are already written. `Writer::Write` chooses by kind and is called again for whatever a list,
 * map, record or optional holds, while everything is appended to one string. `Begin`, `BeginItem`,
 * `BeginMember` and `End` alone place the commas and line breaks, by means of a shared depth and
 * one flag, so each container has to call them in that order.
 */
#include <unicode/utf8.h>

#include <charconv>

#include "base/DocumentForm.h"
#include "base/Json.h"

namespace {

class Writer {
public:
    explicit Writer(Json::Style style) : mStyle(style) {}

    void Write(const FieldType& plainType, const void* field) {
        const FieldType& type = DocumentForm::WithParts(plainType);
        switch (type.GetKind()) {
            case FieldType::Kind::Plain:
                return WritePlain(static_cast<const PlainType&>(type), field);
            case FieldType::Kind::Optional:
            case FieldType::Kind::Mixed:
                return WriteOptional(static_cast<const OptionalType&>(type), field);
            case FieldType::Kind::List:
                return WriteList(static_cast<const ListType&>(type), field);
            case FieldType::Kind::Map:
                return WriteMap(static_cast<const MapType&>(type), field);
            case FieldType::Kind::Record:
                return WriteRecord(static_cast<const RecordType&>(type), field);
            default:
                // A kind without a case still gives a value, so the document stays well formed.
                mText += "null";
        }
    }

    std::string Take() { return std::move(mText); }

private:
    void WritePlain(const PlainType& type, const void* field) {
        // Text is written straight from the field, without making a `Value` of it.
        if (type.GetForm() == PlainType::Form::Text)
            return WriteText(*static_cast<const std::string*>(field));
        const Value value = type.Get(field);
        if (&type == &FieldTypeOf<JsonText>()) {
            // This text is JSON already; quoting it would turn it into a string.
            mText += *value.ToText();
        } else {
            WriteValue(value);
        }
    }

    void WriteValue(const Value& value) {
        // Infinite numbers and NaN become null as well. Whatever is neither nothing, number nor
        // flag is written as quoted text.
        if (value.IsNothing()) {
            mText += "null";
        } else if (value.IsNumber()) {
            // JSON has no infinite numbers.
            mText += std::isfinite(*value.ToNumber()) ? *value.ToText() : "null";
        } else if (value.IsFlag()) {
            mText += *value.ToText();
        } else {
            WriteText(value.ToText().value_or(""));
        }
    }

    void WriteOptional(const OptionalType& type, const void* field) {
        const void* inner = type.Find(field);
        if (!inner) {
            mText += "null";
        } else if (type.GetKind() == FieldType::Kind::Mixed) {
            // What a `Mixed` field holds is written as a record with one more member in front,
            // which tells its kind. `Reader` needs it to choose the record again. The name of the
            // kind comes from the field itself, not from the record inside.
            const auto& mixed = static_cast<const MixedType&>(type);
            WriteRecord(static_cast<const RecordType&>(type.GetInner()), inner, mixed.GetMember(),
                        mixed.GetKindName(field));
        } else {
            Write(type.GetInner(), inner);
        }
    }

    void WriteList(const ListType& type, const void* field) {
        Begin('[');
        for (std::size_t i = 0, size = type.GetSize(field); i < size; ++i) {
            BeginItem();
            // Empty optionals are written as null here whatever the style says, since leaving one
            // out would shift the items behind it.
            Write(type.GetItemType(), type.GetItem(field, i));
        }
        End(']');
    }

    void WriteMap(const MapType& type, const void* field) {
        Begin('{');
        for (std::size_t i = 0, size = type.GetSize(field); i < size; ++i) {
            BeginMember(type.GetKey(field, i));
            Write(type.GetItemType(), type.GetItem(field, i));
        }
        End('}');
    }

    void WriteRecord(const RecordType& type, const void* record, std::string_view kindMember = {},
                     std::string_view kind = {}) {
        Begin('{');
        if (!kind.empty()) BeginMember(kindMember), WriteText(kind);
        for (const Field& field : type.GetTable(record).GetFields()) {
            // Operations hold no value to write.
            if (field.IsOperation()) continue;
            field.Read(record, [&](const void* member) {
                // Has to come before `BeginMember`, which already writes the comma and the name.
                if (!mStyle.hasNulls && IsAbsent(*field.type, member)) return;
                BeginMember(field.name);
                Write(*field.type, member);
            });
        }
        End('}');
    }

    static bool IsAbsent(const FieldType& type, const void* field) {
        // Looks at the outermost optional only: one that holds another, empty optional is not
        // absent and is written as null.
        const auto kind = type.GetKind();
        return (kind == FieldType::Kind::Optional || kind == FieldType::Kind::Mixed) &&
               !static_cast<const OptionalType&>(type).Find(field);
    }

    void Begin(char bracket) {
        mText += bracket;
        ++mDepth;
        mIsEmpty = true;
    }
    void End(char bracket) {
        // The depth falls first, so that the closing bracket lines up with the line that opened
        // the container. An empty one stays on one line, as [] or {}.
        --mDepth;
        if (!mIsEmpty) BreakLine();
        mText += bracket;
        // The flag now speaks for the container around this one, which holds at least the value
        // just ended. In [[],1] the inner list had set it to true, and without this line the comma
        // before the 1 would be missing.
        mIsEmpty = false;
    }
    void BeginItem() {
        if (!mIsEmpty) mText += ',';
        BreakLine();
        mIsEmpty = false;
    }
    void BeginMember(std::string_view name) {
        BeginItem();
        // Names are escaped like any other text, since the keys of a map may hold anything.
        WriteText(name);
        mText += mStyle.isIndented ? ": " : ":";
    }
    void BreakLine() {
        // Two blanks for each open bracket.
        if (mStyle.isIndented) mText.append(1, '\n').append(mDepth * 2, ' ');
    }

    void WriteText(std::string_view text) {
        mText += '"';
        const auto length = static_cast<std::int32_t>(text.size());
        // Everything before this index is in the output already. Stretches that need no escape are
        // copied in one go: in a"b the quote at 1 makes the a be copied, then the escape is
        // written, `written` becomes 2, and the b follows after the loop.
        std::int32_t written = 0;
        for (std::int32_t i = 0; i < length;) {
            const auto byte = static_cast<unsigned char>(text[static_cast<std::size_t>(i)]);
            const std::int32_t start = i;
            if (byte >= 0x80) {
                UChar32 character = 0;
                // Moves `i` past the character, and gives a negative number if the bytes are not
                // valid UTF-8. The broken bytes it stepped over are then replaced together.
                U8_NEXT(text.data(), i, length, character);
                if (character >= 0) continue;
            } else {
                ++i;
                if (byte >= 0x20 && byte != '"' && byte != '\\') continue;
            }
            // Uses `start`, not `i`, which already stands behind the character to be escaped.
            mText.append(text, static_cast<std::size_t>(written), static_cast<std::size_t>(start - written));
            WriteEscaped(byte);
            written = i;
        }
        mText.append(text, static_cast<std::size_t>(written));
        mText += '"';
    }

    void WriteEscaped(unsigned char byte) {
        if (byte >= 0x80) {
            mText += "\uFFFD";  // no reader takes a document with broken UTF-8
        } else if (byte == '"' || byte == '\\') {
            mText += '\\';
            mText += static_cast<char>(byte);
        } else if (byte == '\n') {
            mText += "\\n";
        } else {
            mText += "\\u00";
            mText += "0123456789abcdef"[byte / 16];
            mText += "0123456789abcdef"[byte % 16];
        }
    }

    Json::Style mStyle;
    std::string mText;
    std::size_t mDepth = 0;
    bool mIsEmpty = true;  // whether nothing stands yet in the innermost list or object
};

std::string_view MembersOf(std::string_view object) {
    // Expects the text of one object, or none at all. A text without a brace counts as having no
    // members.
    if (object.find('{') == std::string_view::npos) return {};
    const auto first = object.find_first_not_of(" \t\r\n", object.find('{') + 1);
    const auto last = object.find_last_not_of(" \t\r\n", object.rfind('}') - 1);
    // In {} the search forwards stops at the closing brace, at 1, and the one backwards at the
    // opening brace, at 0, so `first` is greater and the answer is empty.
    return first > last ? std::string_view() : object.substr(first, last - first + 1);
}

}  // namespace

std::string Json::WriteField(const FieldType& type, const void* field, Style style) {
    Writer writer(style);
    writer.Write(type, field);
    return writer.Take();
}

std::string Json::Join(std::string_view firstObject, std::string_view secondObject) {
    const auto first = MembersOf(firstObject);
    const auto second = MembersOf(secondObject);
    // A comma only stands between members: {"a":1} and {} give {"a":1}. The members are joined as
    // text, so a name that both objects have appears twice.
    const char* between = first.empty() || second.empty() ? "" : ",";
    return "{" + std::string(first) + between + std::string(second) + "}";
}

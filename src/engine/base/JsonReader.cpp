/*
 * Fills C++ objects from JSON, guided by descriptions of their types at run time. `Reader` takes
 * the events of `JsonParser` and keeps a stack of the lists, maps and records that are open; for
 * each value it finds the slot where it goes, converts it and writes it there. Values that can
 * only be read as a whole are collected as text in `Aside`, and most of them then go through a
 * second `ReadText`. A set of left-out members makes the reading lenient: what does not fit is
 * logged and skipped, while without the set the first misfit ends it.
 */
#include <unordered_set>

#include "base/DocumentForm.h"
#include "base/ForeignJson.h"
#include "base/JsonParser.h"
#include "base/Logging.h"

namespace {

struct Problem {
    // A path such as .items[2].name, or line and column where the syntax is broken. Empty for the
    // outermost value.
    std::string place;
    std::string reason;
};

using Members = std::unordered_set<const Field*>;

// Without `leftOut` all must fit.
std::optional<Problem> ReadText(std::string_view text, const FieldType& type, void* field, Members* leftOut);

std::string ToLine(Problem problem) {
    // Each member in a path begins with a dot, which the first one does not need: .sizes[0] and a
    // reason become "sizes[0]: unknown key".
    if (problem.place.starts_with('.')) problem.place.erase(0, 1);
    return problem.place + (problem.place.empty() ? "" : ": ") + problem.reason;
}

// The type of what stands in an optional, however often that is wrapped.
const FieldType& InnerType(const FieldType& type) {
    // Stops at `Mixed` as well, which callers have to handle by its own kind.
    if (type.GetKind() != FieldType::Kind::Optional) return DocumentForm::WithParts(type);
    return InnerType(static_cast<const OptionalType&>(type).GetInner());
}

// Gives it a value to read into.
void* EmplaceInner(const FieldType& type, void* field) {
    // Has to unwrap exactly as `InnerType` does, since callers treat the answered address as an
    // object of the type answered there.
    if (type.GetKind() != FieldType::Kind::Optional) return field;
    const auto& optional = static_cast<const OptionalType&>(type);
    return EmplaceInner(optional.GetInner(), optional.Emplace(field));
}

// Where the next value goes: nowhere, into a field, or to the setter of a property.
struct Slot {
    // None means that the value is read and dropped.
    const FieldType* type = nullptr;
    void* field = nullptr;
    // Set together with `owner`, and instead of `field`, when `Field::Find` gives no address to
    // write to.
    const Field* property = nullptr;
    void* owner = nullptr;
};

// Takes values out of the document that can only be read once they are complete, and drops unknown ones.
class Aside {
public:
    // The depth alone decides this, so `Begin` must be followed by `Open` at once.
    bool IsOpen() const { return mDepth > 0; }
    std::size_t GetDepth() const { return mDepth; }

    void Begin(const Slot& slot) {
        mSlot = slot;
        // Without a type in the slot the text stays empty: only the brackets are counted, to find
        // the end of the dropped value.
        mText.clear();
        mKind.clear();
        mKindMember = {};
        if (!slot.type || InnerType(*slot.type).GetKind() != FieldType::Kind::Mixed) return;
        mKindMember = static_cast<const MixedType&>(InnerType(*slot.type)).GetMember();
    }
    void Open(char bracket) {
        // The bracket is added before the depth grows. For the outermost one the depth is still 0,
        // which keeps `AddValue` from writing a comma left over from an earlier value.
        AddValue({&bracket, 1});
        ++mDepth;
        mNeedsComma = false;
    }
    // Whether the value is complete.
    bool Close(char bracket) {
        if (mSlot.type) mText += bracket;
        mNeedsComma = true;
        return --mDepth == 0;
    }
    void AddKey(std::string_view name) {
        if (!mSlot.type) return;
        // The name goes in like a value and so gets the comma before it. Resetting `mNeedsComma`
        // after the colon keeps another one from coming between name and value.
        AddValue(Json::Write(std::string(name)));
        mText += ':';
        mNeedsComma = false;
        // Only the outermost object names the kind; a member of the same name further inside does
        // not count.
        mIsAtKind = mDepth == 1 && !mKindMember.empty() && name == mKindMember;
    }
    void AddString(std::string_view text) {
        if (!mSlot.type) return;
        if (std::exchange(mIsAtKind, false)) mKind = text;
        // The parser has resolved the escapes, so they must be written again for the text to be
        // valid JSON when it is read a second time.
        AddValue(Json::Write(std::string(text)));
    }
    void AddValue(std::string_view text) {
        if (!mSlot.type) return;
        if (mNeedsComma && mDepth > 0) mText += ',';
        mText += text;
        mNeedsComma = true;
    }

    const Slot& GetSlot() const { return mSlot; }
    const std::string& GetText() const { return mText; }
    const std::string& GetKind() const { return mKind; }

private:
    Slot mSlot;
    std::string mText;
    std::size_t mDepth = 0;
    bool mNeedsComma = false;
    // The name of the member that tells which record a `Mixed` value holds, empty for other types.
    std::string_view mKindMember;
    bool mIsAtKind = false;
    std::string mKind;
};

// Takes the parser's events and puts each value where it belongs.
class Reader {
public:
    // `text` is kept only to work out line and column for `FailAt`; the values come through the
    // parser's calls.
    Reader(std::string_view text, const FieldType& type, void* field, Members* leftOut)
        : mText(text), mRoot{&type, field}, mLeftOut(leftOut) {}

    // Moves the problem out, so it is to be called once, after the parser has run.
    std::optional<Problem> TakeProblem() { return std::move(mProblem); }
    bool RepairsText() const { return mLeftOut; }

    bool TakeNull() {
        if (mAside.IsOpen()) return mAside.AddValue("null"), true;
        // Null writes nothing: a member keeps what it held before. `NextSlot` is called for its
        // effect on lists, where the null takes up an item.
        if (!IsAtPointer()) NextSlot();
        return true;
    }
    bool TakeFlag(bool flag) {
        if (mAside.IsOpen()) return mAside.AddValue(flag ? "true" : "false"), true;
        return TakePlain(flag);
    }
    bool TakeWhole(std::int64_t number, std::string_view text) {
        // Put aside, a number keeps its own digits, so 1.10 is not rounded or rewritten before the
        // second reading.
        return mAside.IsOpen() ? (mAside.AddValue(text), true) : TakePlain(number);
    }
    bool TakeNumber(double number, std::string_view text) {
        return mAside.IsOpen() ? (mAside.AddValue(text), true) : TakePlain(number);
    }
    bool TakeText(std::string_view text) {
        if (mAside.IsOpen()) return mAside.AddString(text), true;
        return TakePlain(text);
    }

    bool BeginObject() { return Open('{', FieldType::Kind::Record, FieldType::Kind::Map); }
    bool BeginArray() { return Open('[', FieldType::Kind::List, FieldType::Kind::List); }
    bool EndObject() { return Close('}'); }
    bool EndArray() { return Close(']'); }

    bool TakeKey(std::string_view name) {
        if (mAside.IsOpen()) return mAside.AddKey(name), true;
        Level& level = mLevels.back();
        ++level.index;
        if (level.table) {
            // An unknown member of a record gets an empty slot, and its value is dropped without a
            // warning, in strict reading too.
            level.member = FindMember(level, name);
            return true;
        }
        const auto& map = static_cast<const MapType&>(*level.type);
        level.member = {&map.GetItemType(), map.Insert(level.object, name)};
        // The map may refuse a key by giving no place for it. The slot is emptied first, so that
        // lenient reading drops the value that follows.
        return level.member.field || LeaveOut(std::exchange(level.member, {}), "unknown key");
    }

    void FailAt(std::size_t position) {
        const std::string_view before = mText.substr(0, position + 1);
        const auto line = std::count(before.begin(), before.end(), '\n') + 1;
        const auto column = std::max<std::size_t>(before.size() - before.rfind('\n') - 1, 1);
        mProblem = {"line " + std::to_string(line) + ", column " + std::to_string(column), "not valid JSON"};
    }

private:
    struct Level {
        const FieldType* type = nullptr;
        void* object = nullptr;
        const FieldTable* table = nullptr;  // of a record
        std::size_t next = 0;               // records mostly have their members in the order described
        std::size_t index = 0;              // of the present member or item, from 1
        // Where the value of the present key goes. Lists leave it empty and make a slot for each
        // item.
        Slot member;
        // Kept for messages, even if the member cannot be set. None after an unknown name.
        const Field* field = nullptr;
        bool isLastVacant = false;  // the last item of a list was left out: its place is for the next one
    };

    static Slot FindMember(Level& level, std::string_view name) {
        const auto& fields = level.table->GetFields();
        // Tries the field after the last one found before searching by name. With a, b and c in
        // the described order each is found by one comparison; a member out of order costs a
        // search, and the guess goes on from there.
        const bool isNext = level.next < fields.size() && fields[level.next].name == name;
        const Field* field = isNext ? &fields[level.next] : level.table->Find(name);
        level.field = field;
        if (!field || !field->IsSettable()) return {};
        // Takes the distance between pointers, so `Find` has to answer an element of the same
        // `GetFields()`.
        level.next = static_cast<std::size_t>(field - fields.data()) + 1;
        void* member = field->Find(level.object);
        return member ? Slot{field->type, member} : Slot{field->type, nullptr, field, level.object};
    }

    // Call this exactly once for each value: in a list it counts the item and appends it.
    Slot NextSlot() {
        if (mLevels.empty()) return mRoot;
        Level& level = mLevels.back();
        if (level.type->GetKind() != FieldType::Kind::List) return level.member;
        const auto& list = static_cast<const ListType&>(*level.type);
        ++level.index;
        void* item = std::exchange(level.isLastVacant, false) ? GetLast(list, level.object)
                                                              : list.Append(level.object);
        return {&list.GetItemType(), item};
    }

    // The list must not be empty. `isLastVacant` is set only after an item has been appended,
    // which ensures that.
    static void* GetLast(const ListType& list, void* object) {
        return const_cast<void*>(list.GetItem(object, list.GetSize(object) - 1));
    }

    // A list can only grow or be replaced.
    static void RemoveLast(const ListType& list, void* object) {
        // Copies all items but the last into a new list and that back over the old one. This takes
        // time in proportion to the length, but happens at most once for a list, when it closes.
        // The spare list has to be destroyed by hand.
        const FieldType::Spare shorter = list.Create();
        for (std::size_t i = 0; i + 1 < list.GetSize(object); ++i) {
            list.GetItemType().Copy(list.Append(shorter.field), list.GetItem(object, i));
        }
        list.Copy(object, shorter.field);
        shorter.destroy(shorter.field);
    }

    // Lists of pointers leave out nulls, which nobody expects there.
    bool IsAtPointer() const {
        if (mLevels.empty() || mLevels.back().type->GetKind() != FieldType::Kind::List) return false;
        const FieldType& item = static_cast<const ListType&>(*mLevels.back().type).GetItemType();
        return IsOptional(item) && static_cast<const OptionalType&>(item).IsPointer();
    }

    static bool IsOptional(const FieldType& type) {
        // Both kinds are handled as `OptionalType` by the callers, which cast after asking this.
        return type.GetKind() == FieldType::Kind::Optional || type.GetKind() == FieldType::Kind::Mixed;
    }

    template <class T>
    bool TakePlain(const T& value) {
        const Slot slot = NextSlot();
        if (!slot.type) return true;
        const auto set = [&](void* field) { return SetPlain(*slot.type, field, value); };
        // A property gets its value through `Write`, which is handed the function that fills it
        // in; any other slot is filled directly.
        const bool fits = slot.property ? slot.property->Write(slot.owner, set) : set(slot.field);
        return fits || LeaveOutWrongType(slot);
    }

    template <class Type>
    bool SetPlain(const FieldType& type, void* field, const Type& value) const {
        const FieldType& inner = InnerType(type);
        if (inner.GetKind() != FieldType::Kind::Plain) return false;
        const auto& plain = static_cast<const PlainType&>(inner);
        // The optional gets its value before it is known whether the conversion works. `LeaveOut`
        // resets it if it does not.
        field = EmplaceInner(type, field);
        // Such a field keeps any plain value as JSON, so a string is stored with its quotes and
        // escapes.
        if (&inner == &FieldTypeOf<JsonText>()) {
            if constexpr (std::is_same_v<Type, std::string_view>) {
                static_cast<JsonText*>(field)->text = Json::Write(std::string(value));
            } else {
                static_cast<JsonText*>(field)->text = Json::Write(value);
            }
            return true;
        }
        const auto form = plain.GetForm();
        const bool wantsFlag = form == PlainType::Form::Flag;
        if constexpr (std::is_same_v<Type, std::string_view>) {
            if (form == PlainType::Form::Text) {
                *static_cast<std::string*>(field) = value;
                return true;
            }
            // A string may still stand for a number or the like, but never for a flag.
            return !wantsFlag && DocumentForm::SetFromText(plain, field, value);
        } else {
            if constexpr (std::is_same_v<Type, std::int64_t>) {
                // Lenient reading takes 0 and 1 for flags; 2 remains a wrong type.
                if (wantsFlag && mLeftOut && (value == 0 || value == 1)) return plain.Set(field, value == 1);
            }
            // Flags convert to nothing else, and nothing else to them.
            const bool fits = wantsFlag == std::is_same_v<Type, bool> || &inner == &FieldTypeOf<Value>();
            return fits && plain.Set(field, Value(value));
        }
    }

    bool Open(char bracket, FieldType::Kind kind, FieldType::Kind otherKind) {
        // Counts open levels and brackets put aside together, so the hundredth bracket still opens
        // and the next one fails. This ends lenient reading as well.
        if (mLevels.size() + mAside.GetDepth() >= deepestJsonNesting) return Fail("nested too deeply");
        if (mAside.IsOpen()) return mAside.Open(bracket), true;
        const Slot slot = NextSlot();
        // Three cases need the whole value first: one that is dropped, a property that is set in
        // one go, and a type that `IsReadWhole` names.
        if (!slot.type || slot.property || IsReadWhole(*slot.type)) {
            mAside.Begin(slot);
            mAside.Open(bracket);
            return true;
        }
        const FieldType& type = InnerType(*slot.type);
        if (type.GetKind() != kind && type.GetKind() != otherKind) {
            if (!LeaveOutWrongType(slot)) return false;
            // The contents of the misfit still come from the parser. Without an empty slot to
            // swallow them they would land in the level around it.
            mAside.Begin({});
            return mAside.Open(bracket), true;
        }
        void* field = EmplaceInner(*slot.type, slot.field);
        Level level{&type, field};
        if (type.GetKind() == FieldType::Kind::Record) {
            level.table = &static_cast<const RecordType&>(type).GetTable(field);
        } else if (type.GetKind() == FieldType::Kind::List) {
            // Lists and maps are emptied, so that reading replaces their contents. Records are
            // not: members that the text does not mention keep their values.
            static_cast<const ListType&>(type).Clear(field);
        } else {
            static_cast<const MapType&>(type).Clear(field);
        }
        mLevels.push_back(level);
        return true;
    }

    bool Close(char bracket) {
        if (mAside.IsOpen()) return !mAside.Close(bracket) || TakeAside();
        const Level& level = mLevels.back();
        // A vacant item that no later one has filled must go before the level does. In [1,"x",2]
        // the 2 takes the place of a left-out x, whereas in [1,2,"x"] the last item is removed
        // here.
        if (level.isLastVacant) RemoveLast(static_cast<const ListType&>(*level.type), level.object);
        mLevels.pop_back();
        return true;
    }

    static bool IsReadWhole(const FieldType& type) {
        const FieldType& inner = InnerType(type);
        // The record for a `Mixed` value cannot be made before its kind is known, and the member
        // that names it may stand anywhere in the object.
        return inner.GetKind() == FieldType::Kind::Mixed || &inner == &FieldTypeOf<JsonText>();
    }

    // A value that was put aside is complete.
    bool TakeAside() {
        const Slot slot = mAside.GetSlot();
        if (!slot.type) return true;
        std::optional<Problem> problem;
        // Stores the problem and answers whether there was none.
        const auto read = [&](void* field) { return !(problem = ReadWhole(*slot.type, field)); };
        const bool fits = slot.property ? slot.property->Write(slot.owner, read) : read(slot.field);
        return fits || LeaveOut(slot, std::move(problem->reason), problem->place);
    }

    std::optional<Problem> ReadWhole(const FieldType& slotType, void* slotField) {
        const FieldType* type = &InnerType(slotType);
        void* field = EmplaceInner(slotType, slotField);
        if (type == &FieldTypeOf<JsonText>()) {
            // This is the text as `Aside` put it together: without blanks between values, and with
            // strings escaped anew.
            static_cast<JsonText*>(field)->text = mAside.GetText();
            return {};
        }
        if (type->GetKind() == FieldType::Kind::Mixed) {
            const auto& mixed = static_cast<const MixedType&>(*type);
            field = mixed.Emplace(field, mAside.GetKind());
            if (!field) return Problem{"", "unknown kind of record"};
            type = &mixed.GetInner();
        }
        // The second reader shares `mLeftOut`, so a member is still logged only once. Places in
        // its problems count from this value, which is why `LeaveOut` appends them to the path
        // here.
        return ReadText(mAside.GetText(), *type, field, mLeftOut);
    }

    bool LeaveOutWrongType(const Slot& slot) {
        return LeaveOut(slot, "expected " + DocumentForm::GetName(*slot.type));
    }

    // Answers whether the reading can go on without what stands there.
    bool LeaveOut(const Slot& slot, std::string reason, const std::string& placeInside = "") {
        // The outermost value cannot be left out, since nothing would remain.
        if (!mLeftOut || mLevels.empty()) return Fail(std::move(reason), placeInside);
        Level& level = mLevels.back();
        if (slot.field && IsOptional(*slot.type)) {
            // Undoes what `EmplaceInner` did before the value turned out not to fit.
            static_cast<const OptionalType&>(*slot.type).Reset(slot.field);
        }
        // The item is already in the list. The next value takes its place, or `Close` removes it.
        level.isLastVacant = level.type->GetKind() == FieldType::Kind::List;
        // One warning for each member, not for each value: a thousand bad items in one list of a
        // record give a single line.
        if (mLeftOut->insert(GetMember()).second) {
            LogWarning("Left out of an answer: " + ToLine({GetPlace() + placeInside, std::move(reason)}));
        }
        return true;
    }

    bool Fail(std::string reason, const std::string& placeInside = "") {
        mProblem = {GetPlace() + placeInside, std::move(reason)};
        return false;
    }

    // The innermost one; none in a list without records.
    const Field* GetMember() const {
        const auto record =
            std::find_if(mLevels.rbegin(), mLevels.rend(), [](const Level& level) { return level.table; });
        return record == mLevels.rend() ? nullptr : record->field;
    }

    std::string GetPlace() const {
        std::string place;
        for (const Level& level : mLevels) {
            if (level.table) {
                // The path is put together from the outside in, such as .items[2].name. Unknown
                // names are not kept and appear as a question mark, and an entry of a map appears
                // by its number.
                place += "." + (level.field ? level.field->name : "?");
            } else {
                place += "[" + std::to_string(level.index - 1) + "]";
            }
        }
        return place;
    }

    std::string_view mText;
    Slot mRoot;
    Members* mLeftOut;
    std::vector<Level> mLevels;
    // While this is open it takes every event, and `mLevels` does not change.
    Aside mAside;
    std::optional<Problem> mProblem;
};

std::optional<Problem> ReadText(std::string_view text, const FieldType& type, void* field, Members* leftOut) {
    Reader reader(text, type, field, leftOut);
    JsonParser(text, reader).Run();
    return reader.TakeProblem();
}

}  // namespace

void Json::ReadField(std::string_view text, const FieldType& type, void* field) {
    // The field is filled while the text is read, so after an exception it may hold part of the
    // new values.
    if (auto problem = ReadText(text, type, field, nullptr)) throw FormatError(ToLine(std::move(*problem)));
}

void ForeignJson::ReadField(std::string_view text, const FieldType& type, void* field) {
    // The set lives for one call, so the next call logs the same members again. Broken syntax, too
    // much nesting and an outermost value of the wrong type still throw.
    Members leftOut;
    if (auto problem = ReadText(text, type, field, &leftOut)) throw FormatError(ToLine(std::move(*problem)));
}

bool ValueForm<JsonText>::FromValue(const Value& value, JsonText& json) {
    const auto text = value.ToText();
    // Without a text `json` stays as it was, and the answer is false.
    if (text) json.text = *text;
    return text.has_value();
}

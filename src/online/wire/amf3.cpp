/*
 * Turns JSON values into AMF3 bytes and back, and wraps them in the envelope of a call or a reply.
 * The writer and the reader each number texts and class layouts in the order in which they first
 * appear, so both must add to their tables at the same points or every later reference goes
 * astray. One writer or reader serves a whole body, since a later argument may refer to an earlier
 * one. Input that breaks a rule ends in a cWireError.
 */
#include "amf3.h"
#include "bytes.h"
#include "json.h"
#include <algorithm>
#include <cmath>
#include <deque>
#include <unordered_map>

namespace {
// The values are the marker bytes themselves, counted from 0 up to TEXT = 6. The reader refuses 7,
// 8 and all above 10.
enum eMarker : std::uint8_t { UNDEFINED, NONE, NO, YES, INTEGER, DOUBLE, TEXT, LIST = 9, OBJECT = 10 };
constexpr std::uint8_t AMF0_LIST = 0x0a, AMF0_SWITCH_TO_AMF3 = 0x11;
// The range of a signed number of 29 bits: -268435456 to 268435455.
constexpr std::int64_t HIGHEST_INTEGER = (1 << 28) - 1, LOWEST_INTEGER = -(1 << 28);
// A body may state this in place of its length; decodeAmfMessage then takes all that is left.
constexpr std::uint32_t UNKNOWN_LENGTH = 0xffffffff;

// The first bit of a length says that the thing itself follows; without it the number is a place in a table.
constexpr std::uint32_t inPlace(std::size_t length) { return std::uint32_t(length) << 1 | 1; }

// Writes values one after another into Bytes. It refers back to texts and traits but writes a
// repeated list or object out in full, so it needs no table of those.
class cWriter {
public:
    std::string Bytes;

    void Value(const cJson& value) {
        switch (value.type()) {
        case cJson::value_t::boolean: Marker(value.get<bool>() ? YES : NO); break;
        case cJson::value_t::number_integer:
        case cJson::value_t::number_unsigned: Integer(value); break;
        case cJson::value_t::number_float: Double(value.get<double>()); break;
        case cJson::value_t::string:
            Marker(TEXT);
            Text(value.get_ref<const std::string&>());
            break;
        case cJson::value_t::array: List(value); break;
        case cJson::value_t::object: Object(value); break;
        // Null ends here, and so do binary and discarded values.
        default: Marker(NONE);
        }
    }

private:
    void Marker(eMarker marker) { Bytes += char(marker); }
    void Integer(const cJson& value) {
        const auto number = value.get<double>();
        // Compared as a double, so that a large unsigned number cannot wrap into the range. What
        // lies outside travels as a double, and the reader makes it whole again where that is
        // exact.
        if (number < LOWEST_INTEGER || number > HIGHEST_INTEGER) return Double(number);
        Marker(INTEGER);
        // The mask keeps the low 29 bits of the two's complement: -1 becomes 0x1fffffff and goes
        // out as four bytes of 0xff.
        Number(std::uint32_t(std::int32_t(number)) & 0x1fffffff);
    }
    void Double(double number) {
        Marker(DOUBLE);
        appendDouble(Bytes, number);
    }
    void Number(std::uint32_t number) {                 // 29 bits: seven a byte, but the fourth byte holds eight
        const int last = number >> 21 ? 8 : 7;
        // Leading zero groups are left out of short numbers: 300 becomes 82 2c. With four bytes
        // they must stay, because the reader takes eight bits only from a fourth byte: 0x200000
        // becomes 80 c0 80 00.
        for (int shift = 14 + last; shift >= last; shift -= 7)
            if (last == 8 || number >> shift) Bytes += char(number >> shift | 0x80);
        Bytes += char(number & ((1u << last) - 1));
    }
    void Length(std::size_t length) {
        // The bit added by inPlace leaves 28 of the 29 bits for the length itself.
        if (length > std::size_t(HIGHEST_INTEGER)) throw cWireError("A message is too long to be sent");
        Number(inPlace(length));
    }
    void Text(const std::string& text) {
        if (!text.empty()) {                            // the empty text has no place in the table
            // The place is the table's size before the entry joins, so the first text gets 0. "ab"
            // goes out as 05 61 62, and when it comes again as the single byte 00.
            const auto [known, isNew] = mTexts.try_emplace(text, std::uint32_t(mTexts.size()));
            if (!isNew) return Number(known->second << 1);
        }
        Length(text.size());
        Bytes += text;
    }
    void List(const cJson& list) {
        Marker(LIST);
        Length(list.size());
        Text("");                                       // no members with names
        for (const cJson& item : list) Value(item);
    }
    void Object(const cJson& object) {
        Marker(OBJECT);
        const auto className = object.find(AMF_CLASS);
        if (className == object.end()) {
            // All objects without a class share the empty shape, so these traits are written once
            // and then only referred to. A typed shape is never empty, as its class key alone adds
            // a zero byte.
            Traits("", [this] {
                Number(0b1011);                         // in place, of no class, members with their names
                Text("");
            });
            for (const auto& [name, value] : object.items()) {
                Text(name);
                Value(value);
            }
            return Text("");
        }
        std::string shape = className->get<std::string>();      // objects of one class may differ in their members
        // The names join in the order in which they are written, so the same members in another
        // order make another shape. Sharing traits between the two would put values under the
        // wrong names.
        for (const auto& [name, value] : object.items()) shape += '\0' + name;
        Traits(shape, [&] {
            // The class key is not counted as a member. Two members give 2 << 4 | 3 = 0x23: object
            // in place, traits in place, and no further members after the fixed ones.
            Number(std::uint32_t(object.size() - 1) << 4 | 0b0011);
            Text(className->get<std::string>());
            for (const auto& [name, value] : object.items())
                if (!name.empty()) Text(name);
        });
        // Must run through the members in the same order as the names above, since values carry no
        // names here.
        for (const auto& [name, value] : object.items())
            if (!name.empty()) Value(value);
    }
    template<class F> void Traits(const std::string& shape, F&& write) {
        const auto [known, isNew] = mTraits.try_emplace(shape, std::uint32_t(mTraits.size()));
        // Two low bits are taken: the object is in place (1), its traits are not (0). Place 3
        // gives 13.
        if (isNew) write();
        else Number(known->second << 2 | 1);
    }

    std::unordered_map<std::string, std::uint32_t> mTexts, mTraits;
};

// A few bytes can stand for very much through the tables, so all that a message makes is counted.
class cReader {
public:
    explicit cReader(cByteReader& in) : mIn(in) {}

    cJson Value() {
        // Paid before anything is read, so even a null of one byte counts.
        Spend(VALUE_COST);
        switch (mIn.Number<std::uint8_t>()) {
        case UNDEFINED:
        case NONE: return nullptr;
        case NO: return false;
        case YES: return true;
        // Moves bit 28 up to the sign bit and back, which copies it into the top bits: 0x1fffffff
        // becomes -1.
        case INTEGER: return std::int32_t(Number() << 3) >> 3;
        case DOUBLE: return Double();
        case TEXT: return Text();
        case LIST: return Container(&cReader::List);
        case OBJECT: return Container(&cReader::Object);
        default: throw cWireError("A message holds a value of an unknown kind");
        }
    }

private:
    // At 64 a value, a message can hold at most 524288 values, and fewer once texts and names are
    // paid for.
    static constexpr std::size_t VALUE_COST = 64, HIGHEST_COST = 32 << 20;
    // Containers are read by recursion, so this bounds the use of the stack.
    static constexpr int DEEPEST = 64;

    using cMembers = std::vector<std::pair<std::string, cJson>>;
    struct cTraits {
        std::string Class;
        std::vector<std::string> Names;
        bool HasFurtherMembers;
    };
    // A container's content stays in its place when the container is moved, and nothing here copies one:
    // so what has been read is found again without a second copy of everything.
    struct cKnown {
        // Exactly one of the two is set once the container is read. While both are null it is
        // still being read, and a reference to it would make it hold itself.
        const cJson::array_t* List;
        const cJson::object_t* Object;
        std::size_t Cost;
    };

    void Spend(std::size_t cost) {
        mSpent += cost;
        if (mSpent > HIGHEST_COST) throw cWireError("A message holds too much");
    }
    std::uint32_t Number() {
        std::uint32_t number = 0;
        for (int i = 0; i < 3; ++i) {
            const auto byte = mIn.Number<std::uint8_t>();
            number = number << 7 | (byte & 0x7f);
            if (byte < 0x80) return number;
        }
        // After three bytes that each announce another, the fourth gives all its eight bits: 3 * 7
        // + 8 = 29.
        return number << 8 | mIn.Number<std::uint8_t>();
    }
    cJson Double() {                                    // whole numbers beyond 29 bits travel as doubles: they are whole again
        constexpr double exact = 1ll << 53;
        const double number = mIn.Double();
        // Negative zero stays a double, because an integer would lose its sign; so do infinities
        // and NaN, which fail the first test. A double 2.0 comes back as the integer 2.
        const bool isWhole = std::abs(number) <= exact && std::trunc(number) == number && !(number == 0 && std::signbit(number));
        return isWhole ? cJson(std::int64_t(number)) : cJson(number);
    }
    template<class T> static const auto& At(const T& table, std::size_t place) {
        if (place >= table.size()) throw cWireError("A message refers to what it does not hold");
        return table[place];
    }
    std::string Text() {
        const std::uint32_t head = Number();
        std::string text = head & 1 ? mIn.Text(head >> 1) : At(mTexts, head >> 1);
        // A reference costs as much as the text itself, since it makes a full copy.
        Spend(VALUE_COST + text.size());
        // The empty text must stay out, as in the writer, or all later places would be off by one.
        if (head & 1 && !text.empty()) mTexts.push_back(text);
        return text;
    }

    cJson Container(cJson (cReader::*read)(std::uint32_t head)) {
        const std::uint32_t head = Number();
        if (!(head & 1)) return Again(At(mKnown, head >> 1));
        if (++mDepth > DEEPEST) throw cWireError("A message is nested too deeply");
        // Value() has already paid for this container, so that share is taken back into its cost.
        // The place is kept as an index because reading the content may make mKnown grow and move.
        const std::size_t place = mKnown.size(), before = mSpent - VALUE_COST;
        // Joins before its content is read: the containers inside come after it in the numbering.
        mKnown.push_back({});
        cJson value = (this->*read)(head >> 1);
        // The cost covers all that is inside, copies made through references included. A list of
        // ten nulls costs 64 + 64 + 640 = 768, the second 64 being the empty name that ends its
        // members.
        mKnown[place] = {value.get_ptr<const cJson::array_t*>(), value.get_ptr<const cJson::object_t*>(), mSpent - before};
        --mDepth;
        return value;
    }
    cJson Again(const cKnown& known) {
        // Paid before the copy is made, so a message that doubles itself over and over stops here
        // and not when memory runs out.
        Spend(known.Cost);
        if (known.List) return *known.List;
        if (known.Object) return *known.Object;
        throw cWireError("A message holds a value that holds itself");
    }
    cJson List(std::uint32_t length) {
        cMembers named = Members();
        cJson list = cJson::array();
        // No space is set aside for the stated length, which is not proven yet. Each item needs at
        // least one byte, so a false length soon runs into the end of the message.
        for (std::uint32_t i = 0; i < length; ++i) {
            // A list with named members becomes an object: a = 1 with the items 5 and 6 gives a:
            // 1, "0": 5, "1": 6.
            if (named.empty()) list.push_back(Value());
            else named.emplace_back(std::to_string(i), Value());
        }
        if (named.empty()) return list;
        return MakeObject(std::move(named));
    }
    cJson Object(std::uint32_t head) {
        const cTraits& traits = Traits(head);
        cMembers members;
        if (!traits.Class.empty()) members.emplace_back(AMF_CLASS, traits.Class);
        for (const std::string& name : traits.Names) {
            // The names were sent once but are copied into every object of these traits, so each
            // object pays for them.
            Spend(VALUE_COST + name.size());
            members.emplace_back(name, Value());
        }
        if (traits.HasFurtherMembers) std::ranges::move(Members(), std::back_inserter(members));
        return MakeObject(std::move(members));
    }
    const cTraits& Traits(std::uint32_t head) {
        if (!(head & 1)) return At(mTraits, head >> 1);
        if (head & 2) throw cWireError("A message holds a value of an unknown kind");      // one that writes itself
        cTraits traits{Text(), {}, (head & 4) != 0};
        // Container has already dropped one bit: 0x23 arrives as 17, whose bits above the lowest
        // three give a count of 2.
        for (std::uint32_t count = head >> 3; count > 0; --count) {
            traits.Names.push_back(Text());
            if (traits.Names.back().empty()) throw cWireError("A message holds a member without a name");
        }
        // Joins after its names but before any member's value is read, which is where the writer
        // gives out the number.
        return mTraits.emplace_back(std::move(traits));
    }
    cMembers Members() {
        cMembers members;
        for (std::string name = Text(); !name.empty(); name = Text()) members.emplace_back(std::move(name), Value());
        return members;
    }
    static cJson MakeObject(cMembers members) {
        std::vector<std::string_view> names;
        for (const auto& [name, value] : members) names.push_back(name);
        std::ranges::sort(names);
        // Equal names are neighbours once sorted. The views point into members, so nothing may be
        // moved out before this check.
        if (std::ranges::adjacent_find(names) != names.end()) throw cWireError("A message names a member twice");

        cJson object = cJson::object();                 // its own way in would look at every member before each new one
        auto& content = object.get_ref<cJson::object_t&>();
        content.reserve(members.size());
        // Goes past the object's own check for known names, which is why the duplicates had to be
        // refused above.
        for (auto& [name, value] : members) content.emplace_back(std::move(name), std::move(value));
        return object;
    }

    cByteReader& mIn;
    std::vector<std::string> mTexts;
    std::deque<cTraits> mTraits;                        // one is in use while others join
    std::vector<cKnown> mKnown;                         // lists and objects, in the order in which they begin
    std::size_t mSpent = 0;
    int mDepth = 0;
};

void appendText(std::string& bytes, const std::string& text) {
    appendNumber(bytes, std::uint16_t(text.size()));
    bytes += text;
}
std::string envelope(const cAmfMessage& message, const std::string& body) {
    std::string bytes;
    for (int number : {3, 0, 1}) appendNumber(bytes, std::uint16_t(number));        // version, headers, messages
    appendText(bytes, message.Target);
    appendText(bytes, message.Response);
    appendNumber(bytes, std::uint32_t(body.size()));
    return bytes + body;
}
void expect(bool holds) {
    if (!holds) throw cWireError("A message is not built as it should be");
}
}

std::string encodeAmf3(const cJson& value) {
    cWriter writer;
    writer.Value(value);
    return std::move(writer.Bytes);
}

cJson decodeAmf3(std::string_view bytes) {
    cByteReader in(bytes);
    cJson value = cReader(in).Value();
    // Bytes after the value are an error, not the start of another one.
    expect(in.Left() == 0);
    return value;
}

std::string encodeAmfCall(const cAmfMessage& call) {
    // The tables run on from one argument to the next, as the single reader in decodeAmfMessage
    // expects.
    cWriter writer;
    writer.Bytes += char(AMF0_LIST);
    appendNumber(writer.Bytes, std::uint32_t(call.Body.size()));
    for (const cJson& argument : call.Body) {
        writer.Bytes += char(AMF0_SWITCH_TO_AMF3);
        writer.Value(argument);
    }
    return envelope(call, writer.Bytes);
}

std::string encodeAmfReply(const cAmfMessage& reply) {
    return envelope(reply, char(AMF0_SWITCH_TO_AMF3) + encodeAmf3(reply.Body));
}

cAmfMessage decodeAmfMessage(std::string_view bytes) {
    cByteReader in(bytes);
    const auto version = in.Number<std::uint16_t>();
    expect(version == 0 || version == 3);
    expect(in.Number<std::uint16_t>() == 0);            // headers
    expect(in.Number<std::uint16_t>() == 1);            // messages
    cAmfMessage message;
    message.Target = in.Text(in.Number<std::uint16_t>());
    message.Response = in.Text(in.Number<std::uint16_t>());
    const auto length = in.Number<std::uint32_t>();
    expect(length == in.Left() || length == UNKNOWN_LENGTH);

    cReader reader(in);                                 // its tables hold for the whole body
    const auto marker = in.Number<std::uint8_t>();
    // The first marker tells the two kinds apart: a list is a call with its arguments, anything
    // else must be the value of a reply.
    if (marker == AMF0_LIST) {
        message.Body = cJson::array();
        for (auto count = in.Number<std::uint32_t>(); count > 0; --count) {
            expect(in.Number<std::uint8_t>() == AMF0_SWITCH_TO_AMF3);
            // Arguments already read must stay unchanged until the loop ends, because the reader's
            // table points into their content.
            message.Body.push_back(reader.Value());
        }
    } else {
        expect(marker == AMF0_SWITCH_TO_AMF3);
        message.Body = reader.Value();
    }
    expect(in.Left() == 0);
    return message;
}

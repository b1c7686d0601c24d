#include "cSfsObject.h"
#include "bytes.h"
#include <algorithm>

namespace {
constexpr int DEEPEST = 32;
constexpr std::size_t LONGEST_KEY = 255, LONGEST_LIST = 0x7fff, LONGEST_SHORT_TEXT = 0x7fff;
constexpr std::uint8_t SHORT_TEXT = 8, LONG_TEXT = 20;

// ------------------------------------------------------------------ writing
void append(std::string& bytes, const cSfsValue& value);

void appendCount(std::string& bytes, std::size_t count, std::size_t most) {
    if (count > most) throw cGameError("A message holds more than its form allows", {{"count", count}});
    appendNumber(bytes, std::uint16_t(count));
}
void append(std::string&, std::monostate) {}
void append(std::string& bytes, float number) { appendNumber(bytes, std::bit_cast<std::uint32_t>(number)); }
void append(std::string& bytes, double number) { appendDouble(bytes, number); }
void append(std::string& bytes, const std::string& text) {
    appendCount(bytes, text.size(), LONGEST_SHORT_TEXT);
    bytes += text;
}
void append(std::string& bytes, const cSfsObject& object) { object.Append(bytes); }
template<std::integral T> void append(std::string& bytes, T number) {
    if constexpr (std::same_as<T, bool>) bytes += char(number);
    else appendNumber(bytes, std::make_unsigned_t<T>(number));
}
template<class T> void append(std::string& bytes, const std::vector<T>& list) {
    if constexpr (std::same_as<T, std::int8_t>) appendNumber(bytes, std::uint32_t(list.size()));
    else appendCount(bytes, list.size(), LONGEST_LIST);
    for (const T& item : list) append(bytes, item);
}
void append(std::string& bytes, const cSfsValue& value) {
    const auto* text = std::get_if<std::string>(&value);
    if (text && text->size() > LONGEST_SHORT_TEXT) {
        bytes += char(LONG_TEXT);
        appendNumber(bytes, std::uint32_t(text->size()));
        bytes += *text;
        return;
    }
    bytes += char(value.index());
    std::visit([&bytes](const auto& content) { append(bytes, content); }, static_cast<const cSfsAnyValue&>(value));
}

// ------------------------------------------------------------------ reading
cSfsValue readValue(cByteReader& in, int depth);

// Every entry takes a byte at least, so no count is believed that the rest of the message cannot hold.
std::size_t checkedCount(const cByteReader& in, std::size_t count, std::size_t most) {
    if (count > most || count > in.Left()) throw cWireError("A message announces more than it holds");
    return count;
}
std::size_t readCount(cByteReader& in, std::size_t most) {
    const auto count = in.Number<std::uint16_t>();
    return checkedCount(in, count, most);
}
void read(cByteReader&, std::monostate&, int) {}
void read(cByteReader& in, float& number, int) { number = std::bit_cast<float>(in.Number<std::uint32_t>()); }
void read(cByteReader& in, double& number, int) { number = in.Double(); }
void read(cByteReader& in, std::string& text, int) { text = in.Text(readCount(in, LONGEST_SHORT_TEXT)); }
void read(cByteReader& in, cSfsObject& object, int depth) { object = cSfsObject::Read(in, depth); }
void read(cByteReader& in, cSfsValue& value, int depth) { value = readValue(in, depth); }
template<std::integral T> void read(cByteReader& in, T& number, int) {
    if constexpr (std::same_as<T, bool>) number = in.Number<std::uint8_t>() != 0;
    else number = T(in.Number<std::make_unsigned_t<T>>());
}
template<class T> void read(cByteReader& in, std::vector<T>& list, int depth) {
    std::size_t count = 0;
    if constexpr (std::same_as<T, std::int8_t>) {
        const auto announced = in.Number<std::uint32_t>();
        count = checkedCount(in, announced, in.Left());
    } else count = readCount(in, LONGEST_LIST);
    for (list.reserve(count); count > 0; --count) {
        T item{};
        read(in, item, depth);
        list.push_back(std::move(item));
    }
}
template<std::size_t... TYPE> cSfsValue readValue(cByteReader& in, int depth, std::index_sequence<TYPE...>) {
    const auto type = in.Number<std::uint8_t>();
    cSfsValue value;
    if (type == LONG_TEXT) value.emplace<SHORT_TEXT>(in.Text(in.Number<std::uint32_t>()));
    else if (!((type == TYPE && (read(in, value.emplace<TYPE>(), depth), true)) || ...))
        throw cWireError("A message holds a value of an unknown kind");
    return value;
}
cSfsValue readValue(cByteReader& in, int depth) {
    if (depth > DEEPEST) throw cWireError("A message is too deep");
    return readValue(in, depth + 1, std::make_index_sequence<std::variant_size_v<cSfsAnyValue>>{});
}
}

void cSfsObject::Append(std::string& bytes) const {
    appendCount(bytes, mEntries.size(), LONGEST_LIST);
    for (const auto& [key, value] : mEntries) {
        appendCount(bytes, key.size(), LONGEST_KEY);
        bytes += key;
        append(bytes, value);
    }
}

cSfsObject cSfsObject::Read(cByteReader& in, int depth) {
    cSfsObject object;
    std::size_t count = readCount(in, LONGEST_LIST);
    for (object.mEntries.reserve(count); count > 0; --count) {
        std::string key = in.Text(readCount(in, LONGEST_KEY));
        object.mEntries.push_back({std::move(key), readValue(in, depth)});
    }
    return object;
}

// ------------------------------------------------------------------ the object
const cSfsObject::cEntry* cSfsObject::Find(std::string_view key) const {
    const auto entry = std::find_if(mEntries.rbegin(), mEntries.rend(), [key](const cEntry& e) { return e.Key == key; });
    return entry == mEntries.rend() ? nullptr : &*entry;
}

cSfsObject::cSfsObject() = default;
cSfsObject::cSfsObject(const cSfsObject&) = default;
cSfsObject::cSfsObject(cSfsObject&&) noexcept = default;
cSfsObject& cSfsObject::operator=(const cSfsObject&) = default;
cSfsObject& cSfsObject::operator=(cSfsObject&&) noexcept = default;
cSfsObject::~cSfsObject() = default;
bool cSfsObject::operator==(const cSfsObject& other) const { return mEntries == other.mEntries; }

cSfsObject& cSfsObject::Put(std::string_view key, cSfsValue value) {
    if (const cEntry* old = Find(key)) mEntries[std::size_t(old - mEntries.data())].Value = std::move(value);
    else mEntries.push_back({std::string(key), std::move(value)});
    return *this;
}
void cSfsObject::Remove(std::string_view key) {
    std::erase_if(mEntries, [key](const cEntry& entry) { return entry.Key == key; });
}

template<class T> const T& cSfsObject::Get(std::string_view key) const {
    const cEntry* entry = Find(key);
    const T* value = entry ? std::get_if<T>(&entry->Value) : nullptr;
    if (!value) Fail(key);
    return *value;
}

cSfsObject& cSfsObject::PutBool(std::string_view key, bool value) { return Put(key, value); }
cSfsObject& cSfsObject::PutByte(std::string_view key, std::int8_t value) { return Put(key, value); }
cSfsObject& cSfsObject::PutShort(std::string_view key, std::int16_t value) { return Put(key, value); }
cSfsObject& cSfsObject::PutInt(std::string_view key, std::int32_t value) { return Put(key, value); }
cSfsObject& cSfsObject::PutLong(std::string_view key, std::int64_t value) { return Put(key, value); }
cSfsObject& cSfsObject::PutDouble(std::string_view key, double value) { return Put(key, value); }
cSfsObject& cSfsObject::PutText(std::string_view key, std::string value) { return Put(key, std::move(value)); }
cSfsObject& cSfsObject::PutIntArray(std::string_view key, std::vector<std::int32_t> value) { return Put(key, std::move(value)); }
cSfsObject& cSfsObject::PutArray(std::string_view key, cSfsArray value) { return Put(key, std::move(value)); }
cSfsObject& cSfsObject::PutObject(std::string_view key, cSfsObject value) { return Put(key, std::move(value)); }
bool cSfsObject::GetBool(std::string_view key) const { return Get<bool>(key); }
double cSfsObject::GetDouble(std::string_view key) const { return Get<double>(key); }
const std::string& cSfsObject::GetText(std::string_view key) const { return Get<std::string>(key); }
const std::vector<std::int32_t>& cSfsObject::GetIntArray(std::string_view key) const {
    return Get<std::vector<std::int32_t>>(key);
}
const cSfsArray& cSfsObject::GetArray(std::string_view key) const { return Get<cSfsArray>(key); }
const cSfsObject& cSfsObject::GetObject(std::string_view key) const { return Get<cSfsObject>(key); }

void cSfsObject::Fail(std::string_view key) { throw cGameError("A message lacks a value", {{"key", key}}); }

std::int64_t cSfsObject::GetLong(std::string_view key) const {
    const cEntry* entry = Find(key);
    if (!entry) Fail(key);
    return std::visit([&](const auto& value) -> std::int64_t {
        using T = std::decay_t<decltype(value)>;
        if constexpr (std::integral<T> && !std::same_as<T, bool>) return value;
        else Fail(key);
    }, static_cast<const cSfsAnyValue&>(entry->Value));
}

std::int32_t cSfsObject::GetInt(std::string_view key) const {
    const std::int64_t value = GetLong(key);
    if (value != std::int32_t(value)) Fail(key);
    return std::int32_t(value);
}

#include "cSfsObject.h"
#include "bytes.h"
#include "json.h"
#include <algorithm>

namespace {
using cValue = decltype(cSfsObject::cEntry::Value);
constexpr int DEEPEST = 32, MOST_ENTRIES = 1000;

// ------------------------------------------------------------------ writing
void append(std::string& bytes, const cSfsObject& object);

void appendLength(std::string& bytes, std::size_t length) { appendNumber(bytes, std::uint32_t(length)); }
void append(std::string& bytes, double number) { appendDouble(bytes, number); }
void append(std::string& bytes, const std::string& text) {
    appendLength(bytes, text.size());
    bytes += text;
}
template<std::integral T> void append(std::string& bytes, T number) {
    if constexpr (std::same_as<T, bool>) bytes += char(number);
    else appendNumber(bytes, std::make_unsigned_t<T>(number));
}
template<class T> void append(std::string& bytes, const std::vector<T>& list) {
    appendLength(bytes, list.size());
    for (const T& item : list) append(bytes, item);
}
void append(std::string& bytes, const cSfsObject& object) {
    appendLength(bytes, object.Entries().size());
    for (const auto& [key, value] : object.Entries()) {
        append(bytes, key);
        bytes += char(value.index());
        std::visit([&](const auto& content) { append(bytes, content); }, value);
    }
}

// ------------------------------------------------------------------ reading
void read(cByteReader& in, cSfsObject& object, int depth);

std::string readText(cByteReader& in) { return in.Text(in.Number<std::uint32_t>()); }
void read(cByteReader& in, double& number, int) { number = in.Double(); }
void read(cByteReader& in, std::string& text, int) { text = readText(in); }
template<std::integral T> void read(cByteReader& in, T& number, int) {
    if constexpr (std::same_as<T, bool>) number = in.Number<std::uint8_t>() != 0;
    else number = T(in.Number<std::make_unsigned_t<T>>());
}
template<class T> void read(cByteReader& in, std::vector<T>& list, int depth) {
    for (auto count = in.Number<std::uint32_t>(); count > 0; --count) read(in, list.emplace_back(), depth);
}
template<std::size_t... TYPE> cValue readValue(cByteReader& in, int depth, std::index_sequence<TYPE...>) {
    const auto type = in.Number<std::uint8_t>();
    cValue value;
    if (!((type == TYPE && (read(in, value.emplace<TYPE>(), depth), true)) || ...))
        throw cWireError("A message holds a value of an unknown kind");
    return value;
}
void read(cByteReader& in, cSfsObject& object, int depth) {
    const auto count = in.Number<std::uint32_t>();
    if (depth > DEEPEST || count > MOST_ENTRIES) throw cWireError("A message holds too much");
    for (std::uint32_t i = 0; i < count; ++i) {
        std::string key = readText(in);
        object.Put(std::move(key), readValue(in, depth + 1, std::make_index_sequence<std::variant_size_v<cValue>>{}));
    }
}
}

// ------------------------------------------------------------------ the object
const cSfsObject::cEntry* cSfsObject::Find(std::string_view key) const {
    const auto entry = std::ranges::find(mEntries, key, &cEntry::Key);
    return entry == mEntries.end() ? nullptr : &*entry;
}

cSfsObject& cSfsObject::Put(std::string_view key, cValue value) {
    if (const auto old = std::ranges::find(mEntries, key, &cEntry::Key); old != mEntries.end()) old->Value = std::move(value);
    else mEntries.push_back({std::string(key), std::move(value)});
    return *this;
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
cSfsObject& cSfsObject::PutObject(std::string_view key, cSfsObject value) { return Put(key, std::move(value)); }
cSfsObject& cSfsObject::PutObjects(std::string_view key, std::vector<cSfsObject> value) { return Put(key, std::move(value)); }
bool cSfsObject::GetBool(std::string_view key) const { return Get<bool>(key); }
double cSfsObject::GetDouble(std::string_view key) const { return Get<double>(key); }
const std::string& cSfsObject::GetText(std::string_view key) const { return Get<std::string>(key); }
const std::vector<std::int32_t>& cSfsObject::GetIntArray(std::string_view key) const {
    return Get<std::vector<std::int32_t>>(key);
}
const cSfsObject& cSfsObject::GetObject(std::string_view key) const { return Get<cSfsObject>(key); }
const std::vector<cSfsObject>& cSfsObject::GetObjects(std::string_view key) const { return Get<std::vector<cSfsObject>>(key); }

void cSfsObject::Fail(std::string_view key) { throw cGameError("A message lacks a value", {{"key", key}}); }

std::int64_t cSfsObject::GetLong(std::string_view key) const {
    const cEntry* entry = Find(key);
    if (!entry) Fail(key);
    return std::visit([&](const auto& value) -> std::int64_t {
        using T = std::decay_t<decltype(value)>;
        if constexpr (std::integral<T> && !std::same_as<T, bool>) return value;
        else Fail(key);
    }, entry->Value);
}

std::int32_t cSfsObject::GetInt(std::string_view key) const {
    const std::int64_t value = GetLong(key);
    if (value != std::int32_t(value)) Fail(key);
    return std::int32_t(value);
}

// ------------------------------------------------------------------ messages
std::string encodeSfsMessage(const cSfsObject& message) {
    std::string content, bytes;
    append(content, message);
    append(bytes, content);
    return bytes;
}

std::optional<cSfsObject> cSfsReceiver::Next() {
    cByteReader in(std::string_view(mBytes).substr(mRead));
    if (in.Left() < 4) return std::nullopt;
    const auto length = in.Number<std::uint32_t>();
    if (length > LONGEST_MESSAGE) throw cWireError("A message is too long");
    if (in.Left() < length) return std::nullopt;

    cByteReader content(in.Take(length));
    cSfsObject message;
    read(content, message, 0);
    if (content.Left()) throw cWireError("A message does not end where it says");
    mRead = mBytes.size() - in.Left();
    if (mRead > mBytes.size() / 2) {                    // now and then, lest every short message moves all that follow
        mBytes.erase(0, mRead);
        mRead = 0;
    }
    return message;
}

// The game server's messages: values of a fixed type under short keys, in the order in which they were put.
//
// On the wire a message is its length in 4 bytes and one object. Nobody else knows this form, so that another can
// take its place.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class cSfsObject {
public:
    struct cEntry;
    using cValue = std::variant<bool, std::int8_t, std::int16_t, std::int32_t, std::int64_t, double, std::string,
                                std::vector<std::int32_t>, cSfsObject, std::vector<cSfsObject>>;

    cSfsObject& Put(std::string_view key, cValue value);
    cSfsObject& PutBool(std::string_view key, bool value);
    cSfsObject& PutByte(std::string_view key, std::int8_t value);
    cSfsObject& PutShort(std::string_view key, std::int16_t value);
    cSfsObject& PutInt(std::string_view key, std::int32_t value);
    cSfsObject& PutLong(std::string_view key, std::int64_t value);
    cSfsObject& PutDouble(std::string_view key, double value);
    cSfsObject& PutText(std::string_view key, std::string value);
    cSfsObject& PutIntArray(std::string_view key, std::vector<std::int32_t> value);
    cSfsObject& PutObject(std::string_view key, cSfsObject value);
    cSfsObject& PutObjects(std::string_view key, std::vector<cSfsObject> value);

    // Each throws when the key is missing or holds another type. Whole numbers are read whatever their width.
    bool GetBool(std::string_view key) const;
    std::int32_t GetInt(std::string_view key) const;
    std::int64_t GetLong(std::string_view key) const;
    double GetDouble(std::string_view key) const;
    const std::string& GetText(std::string_view key) const;
    const std::vector<std::int32_t>& GetIntArray(std::string_view key) const;
    const cSfsObject& GetObject(std::string_view key) const;
    const std::vector<cSfsObject>& GetObjects(std::string_view key) const;

    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    const std::vector<cEntry>& Entries() const { return mEntries; }
    bool operator==(const cSfsObject&) const = default;

private:
    template<class T> const T& Get(std::string_view key) const;
    const cEntry* Find(std::string_view key) const;
    [[noreturn]] static void Fail(std::string_view key);
    std::vector<cEntry> mEntries;
};

struct cSfsObject::cEntry {
    std::string Key;
    cValue Value;
    bool operator==(const cEntry&) const = default;
};

std::string encodeSfsMessage(const cSfsObject& message);

// Makes messages of what a socket brings, in whatever pieces it comes.
class cSfsReceiver {
public:
    static constexpr std::size_t LONGEST_MESSAGE = 1 << 20;
    void Add(std::string_view bytes) { mBytes += bytes; }
    std::optional<cSfsObject> Next();                   // none until the next one is complete; throws cWireError
private:
    std::string mBytes;
    std::size_t mRead = 0;
};

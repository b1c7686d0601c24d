// The game server's values: each of a fixed type, under short keys in the order in which they were put, or in a list.
#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class cByteReader;
struct cSfsValue;
using cSfsArray = std::vector<cSfsValue>;

class cSfsObject {
public:
    struct cEntry;
    cSfsObject();                                       // these stand in the .cpp, where they are compiled once
    cSfsObject(const cSfsObject&);
    cSfsObject(cSfsObject&&) noexcept;
    cSfsObject& operator=(const cSfsObject&);
    cSfsObject& operator=(cSfsObject&&) noexcept;
    ~cSfsObject();

    cSfsObject& Put(std::string_view key, cSfsValue value);
    cSfsObject& PutBool(std::string_view key, bool value);
    cSfsObject& PutByte(std::string_view key, std::int8_t value);
    cSfsObject& PutShort(std::string_view key, std::int16_t value);
    cSfsObject& PutInt(std::string_view key, std::int32_t value);
    cSfsObject& PutLong(std::string_view key, std::int64_t value);
    cSfsObject& PutDouble(std::string_view key, double value);
    cSfsObject& PutText(std::string_view key, std::string value);
    cSfsObject& PutIntArray(std::string_view key, std::vector<std::int32_t> value);
    cSfsObject& PutArray(std::string_view key, cSfsArray value);
    cSfsObject& PutObject(std::string_view key, cSfsObject value);
    void Remove(std::string_view key);

    // Each throws when the key is missing or holds another type. Whole numbers are read whatever their width.
    bool GetBool(std::string_view key) const;
    std::int32_t GetInt(std::string_view key) const;
    std::int64_t GetLong(std::string_view key) const;
    double GetDouble(std::string_view key) const;
    const std::string& GetText(std::string_view key) const;
    const std::vector<std::int32_t>& GetIntArray(std::string_view key) const;
    const cSfsArray& GetArray(std::string_view key) const;
    const cSfsObject& GetObject(std::string_view key) const;

    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    const std::vector<cEntry>& Entries() const { return mEntries; }
    bool operator==(const cSfsObject&) const;

    void Append(std::string& bytes) const;              // as it travels; throws for what is longer than its form allows
    static cSfsObject Read(cByteReader& in, int depth = 0);         // throws cWireError

private:
    template<class T> const T& Get(std::string_view key) const;
    const cEntry* Find(std::string_view key) const;
    [[noreturn]] static void Fail(std::string_view key);
    std::vector<cEntry> mEntries;                       // of equal keys, which only a stranger sends, the last one counts
};

// The place of a type in this list is its number on the wire.
using cSfsAnyValue = std::variant<std::monostate, bool, std::int8_t, std::int16_t, std::int32_t, std::int64_t, float, double, std::string,
    std::vector<bool>, std::vector<std::int8_t>, std::vector<std::int16_t>, std::vector<std::int32_t>, std::vector<std::int64_t>,
    std::vector<float>, std::vector<double>, std::vector<std::string>, cSfsArray, cSfsObject>;

struct cSfsValue : cSfsAnyValue {
    using cSfsAnyValue::cSfsAnyValue;
};

struct cSfsObject::cEntry {
    std::string Key;
    cSfsValue Value;
    bool operator==(const cEntry&) const = default;
};

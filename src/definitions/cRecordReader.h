// Reads the object of one record, key by key. A key stands once, beside the field that it fills.
#pragma once
#include "json.h"
#include "names.h"
#include <optional>
#include <string>
#include <type_traits>
#include <vector>

template<class T> struct cListOf : std::false_type {};
template<class T> struct cListOf<std::vector<T>> : std::true_type {};
template<class T> struct cOptionalOf : std::false_type {};
template<class T> struct cOptionalOf<std::optional<T>> : std::true_type {};

void ensureList(const cJson& value, std::string_view key, std::string_view record);
bool isCraftingEnabled();

class cRecordReader {
public:
    cRecordReader(const cJson& object, std::string_view record) : mObject(object), mRecord(record) {}

    // A required key: without it, loading stops and names it.
    template<class T> const cRecordReader& Need(std::string_view key, T& field) const {
        EnsureObjectHasProperties(mObject, {key}, mRecord);
        return Take(key, field);
    }
    // A required key whose whole number may come as a text, decimal or after 0x.
    const cRecordReader& NeedParsed(std::string_view key, int& field) const {
        EnsureObjectHasProperties(mObject, {key}, mRecord);
        field = parseInt(member(mObject, key));
        return *this;
    }
    // Optional keys leave the field as it is when they are absent; `Given` also when the value is null, false, 0 or "".
    template<class T> const cRecordReader& May(std::string_view key, T& field) const {
        return has(mObject, key) ? Take(key, field) : *this;
    }
    template<class T> const cRecordReader& Given(std::string_view key, T& field) const {
        return isGiven(mObject, key) ? Take(key, field) : *this;
    }

    // An optional key whose value takes the field's place in deployments without crafting.
    template<class T> const cRecordReader& WithoutCrafting(std::string_view key, T& field) const {
        return isCraftingEnabled() ? *this : May(key, field);
    }

private:
    template<class T> const cRecordReader& Take(std::string_view key, T& field) const {
        field = Decoded<T>(member(mObject, key), key);
        return *this;
    }
    template<class T> T Decoded(const cJson& value, std::string_view key) const {
        if constexpr (std::is_same_v<T, int>) return asInt(value);
        else if constexpr (std::is_same_v<T, bool>) return asFlag(value);
        else if constexpr (std::is_same_v<T, double>) return asNumber(value);
        else if constexpr (std::is_same_v<T, std::string>) return asText(value);
        else if constexpr (std::is_same_v<T, cJson>) return value;
        else if constexpr (std::is_same_v<T, eQuorvans>) return quorvanFromText(asText(value));
        else if constexpr (std::is_same_v<T, eRarities>) return rarityFromText(asText(value));
        else if constexpr (cOptionalOf<T>::value) return Decoded<typename T::value_type>(value, key);
        else if constexpr (cListOf<T>::value) {
            ensureList(value, key, mRecord);
            T list;
            for (const cJson& element : value) list.push_back(Decoded<typename T::value_type>(element, key));
            return list;
        } else return T(value);                         // a record inside this one
    }

    const cJson& mObject;
    std::string_view mRecord;
};

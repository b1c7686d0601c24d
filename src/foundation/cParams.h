// The keyed parameters of a card or ability, decoded once, at loading.
#pragma once
#include "cJson.h"
#include "names.h"
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

// The name of a parameter. Cards ask for theirs whenever a battle is copied, so a name in the code is a number already.
struct cKey {
    std::string_view Text;
    std::uint64_t Number;
    template<std::size_t N> consteval cKey(const char (&text)[N]) : cKey(std::string_view(text)) {}
    constexpr explicit cKey(std::string_view text) : Text(text), Number(0xCBF29CE484222325) {
        for (const char c : text) Number = (Number ^ static_cast<unsigned char>(c)) * 0x100000001B3;
    }
};

struct cParam {
    std::string Key;
    int Number = 0;                     // of a whole number, else 0
    std::string Text{};                 // of a text, else empty
    eAbilities Ability = abilityFromText(Text);
    bool IsText = false;
    bool IsNull = false;
    std::uint64_t KeyNumber = cKey(std::string_view(Key)).Number;
};

class cParams {
public:
    cParams() = default;
    explicit cParams(const cJson& object);
    cParams(std::initializer_list<cParam> entries) : mEntries(entries) {}

    const std::vector<cParam>& Entries() const { return mEntries; }
    const cParam* Find(cKey key) const {
        for (const cParam& p : mEntries)
            if (p.KeyNumber == key.Number) return &p;
        return nullptr;
    }
    // Both throw, naming `owner` and all parameters, when there is none of that name.
    int GetParameterInteger(cKey key, std::string_view owner) const;
    const std::string& GetParameterString(cKey key, std::string_view owner) const;

private:
    std::vector<cParam> mEntries;
};

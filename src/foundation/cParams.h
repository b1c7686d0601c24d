// The keyed parameters of a card or ability, decoded once, at loading.
#pragma once
#include "cJson.h"
#include "names.h"
#include <string>
#include <vector>

struct cParam {
    std::string Key;
    int Number = 0;                     // of a whole number, else 0
    std::string Text{};                 // of a text, else empty
    eAbilities Ability = abilityFromText(Text);
    bool IsText = false;
    bool IsNull = false;
};

class cParams {
public:
    cParams() = default;
    explicit cParams(const cJson& object);
    cParams(std::initializer_list<cParam> entries) : mEntries(entries) {}

    const std::vector<cParam>& Entries() const { return mEntries; }
    const cParam* Find(std::string_view key) const {
        for (const cParam& p : mEntries)
            if (p.Key == key) return &p;
        return nullptr;
    }
    // Both throw, naming `owner` and all parameters, when there is none of that name.
    int GetParameterInteger(std::string_view key, std::string_view owner) const;
    const std::string& GetParameterString(std::string_view key, std::string_view owner) const;

private:
    std::vector<cParam> mEntries;
};

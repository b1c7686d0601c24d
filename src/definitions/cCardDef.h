// One card of the game, read only. Rules live in the card's class; here are its numbers and texts.
#pragma once
#include "cParams.h"
#include "names.h"
#include "subtypes.h"
#include <array>

struct cCreatureCardDef;
struct cWorldCardDef;

struct cCardDef {
    static constexpr bool IGNORE_GRANT_ALL_RESTRICTIONS = true;     // players who are granted all cards get those of every set

    cCardDef() = default;                               // tests make their own
    explicit cCardDef(const cJson& object);
    virtual ~cCardDef() = default;

    int DefId = 0;
    eCardType CardType = eCardType::CREATURE;
    std::string CardName, Description;                  // English
    int ManaCost = 0;
    cParams Parameters;
    eQuorvans Quorvan = NONE;
    const cSubtypes* Subtypes = interned({});
    bool CardCreated = false, Enabled = false, Token = false;
    std::string CardStatus, ArtStatus;
    eRarities Rarity = eRarities::COMMON;
    std::string Expansion, CardImage;
    int AICastPriority = 0, DisplayNumber = 0;

    bool HasAlternateImage() const { return DefId == 525; }
    bool DoesAssetExist() const;
    bool CardNeedsWork() const { return CardStatus == "-"; }
    bool HasSubtype(std::string_view name) const;
    const std::string& CardNameLocalized() const;
    const std::string& DescriptionLocalized() const;
    void ClearCachedLocalizations() const;
    int GetParameterInteger(cKey key) const { return Parameters.GetParameterInteger(key, Owner()); }
    const std::string& GetParameterString(cKey key) const { return Parameters.GetParameterString(key, Owner()); }

private:
    std::string Owner() const { return "Card Def " + std::to_string(DefId); }
    mutable std::string mLocalizedName, mLocalizedDescription;
};

struct cCreatureCardDef : cCardDef {
    cCreatureCardDef() = default;
    explicit cCreatureCardDef(const cJson& object);
    int Health = 0, Attack = 0;
    bool IsDemigod = false;
    std::array<int, std::size_t(ALL_ABILITIES)> Abilities{};         // level by eAbilities, 0 for none
};
struct cSpellCardDef : cCardDef {
    cSpellCardDef() { CardType = eCardType::SPELL; }
    using cCardDef::cCardDef;
};
struct cGearCardDef : cCardDef {
    cGearCardDef() { CardType = eCardType::GEAR; }
    using cCardDef::cCardDef;
};
struct cWorldCardDef : cCardDef {
    cWorldCardDef() { CardType = eCardType::WORLD; }
    explicit cWorldCardDef(const cJson& object);
    int TurnDuration = 0;
};

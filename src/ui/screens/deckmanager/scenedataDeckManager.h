#pragma once
#include "cDeckDef.h"
#include "frame/scenedataBase.h"
#include "playerNames.h"
#include <memory>

class cDeckRules;

// One deck in the editor. Each maker says what the deck is for, and so which rules it has to keep.
struct scenedataDeckManager : scenedataBase {
    using cDeck = std::shared_ptr<cDeckDef>;
    using cMade = std::shared_ptr<scenedataDeckManager>;

    static cMade CreateGenericDeckManager(cDeck deck) { return Create(std::move(deck), eDeckType::GENERIC); }
    static cMade CreateGuildWarDeckManager(cDeck deck) { return Create(std::move(deck), eDeckType::GUILD_WAR); }
    static cMade CreateLadderDeckManager(cDeck deck, int ladderDefId) {
        auto data = Create(std::move(deck), eDeckType::LADDER);
        data->LadderDefId = ladderDefId;
        return data;
    }
    static cMade CreateChallengeDeckManager(cDeck deck, const cDeckRules& rules) {
        auto data = Create(std::move(deck), eDeckType::CHALLENGE);
        data->ChallengeDeckRules = &rules;
        return data;
    }
    static cMade CreateSkirmishDeckManager(cDeck deck, const cDeckRules& rules) {
        auto data = Create(std::move(deck), eDeckType::SKIRMISH);
        data->SkirmishDeckRules = &rules;
        return data;
    }
    static cMade CreateEditDeckForContructedTournament(cDeck deck, const cDeckRules& rules) {
        auto data = Create(std::move(deck), eDeckType::GENERIC);
        data->PreTournamentDeckRules = &rules;
        return data;
    }
    static cMade CreateCampaignDeckManager(cDeck deck) {
        auto data = Create(std::move(deck), eDeckType::GENERIC);
        data->IsCampaign = true;
        return data;
    }

    const cDeck Deck;
    const eDeckType EditDeckType;
    bool IsCampaign = false;
    int LadderDefId = -1;
    const cDeckRules *ChallengeDeckRules = nullptr, *SkirmishDeckRules = nullptr;
    const cDeckRules* PreTournamentDeckRules = nullptr; // of a tournament that the deck is made ready for

private:
    scenedataDeckManager(cDeck deck, eDeckType type) : scenedataBase(true, true, true, false), Deck(std::move(deck)), EditDeckType(type) {}
    static cMade Create(cDeck deck, eDeckType type) { return cMade(new scenedataDeckManager(std::move(deck), type)); }
};

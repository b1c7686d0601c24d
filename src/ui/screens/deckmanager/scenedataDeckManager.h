#pragma once
#include "cDeckDef.h"
#include "frame/scenedataBase.h"
#include "playerNames.h"
#include <memory>

class cCardData;
class cDeckRules;

// One deck in the editor, and all that the editor remembers while another scene lies over it. Each maker says what the deck is
// for, and so which rules it has to keep.
struct scenedataDeckManager : scenedataBase {
    using cDeck = std::shared_ptr<cDeckDef>;
    using cMade = std::shared_ptr<scenedataDeckManager>;
    using cCardPool = std::shared_ptr<const cCardData>;

    static cMade CreateGenericDeckManager(cDeck deck) { return Create(std::move(deck), eDeckType::GENERIC); }
    static cMade CreateGuildWarDeckManager(cDeck deck) { return Create(std::move(deck), eDeckType::GUILD_WAR); }
    static cMade CreateLadderDeckManager(cDeck deck, int ladderDefId) {
        auto data = Create(std::move(deck), eDeckType::LADDER);
        data->LadderDefId = ladderDefId;
        return data;
    }
    // Sealed and draft tournaments deal the cards. Then the deck is theirs, and not among the player's own.
    static cMade CreateTournamentDeckmanager(cDeck deck, int tournamentDefId, cCardPool cardPool = nullptr) {
        auto data = Create(std::move(deck), eDeckType::TOURNAMENT);
        data->TournamentDefId = tournamentDefId;
        data->TournamentCardData = std::move(cardPool);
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

    cDeck Deck;                                         // as it was saved last
    const eDeckType EditDeckType;
    bool IsCampaign = false;
    int LadderDefId = -1, TournamentDefId = -1;
    cCardPool TournamentCardData;
    const cDeckRules *ChallengeDeckRules = nullptr, *SkirmishDeckRules = nullptr;
    const cDeckRules* PreTournamentDeckRules = nullptr; // of a tournament that the deck is made ready for

    // ---- for the next time that the scene is built, which uses it up
    cDeck LastDeck;                                     // as it was edited
    std::string LastName;                               // as it was typed
    bool SaveButtonEnabled = false, WasInShowUnownedMode = false;

private:
    scenedataDeckManager(cDeck deck, eDeckType type) : scenedataBase(true, true, true, false), Deck(std::move(deck)), EditDeckType(type) {}
    static cMade Create(cDeck deck, eDeckType type) { return cMade(new scenedataDeckManager(std::move(deck), type)); }
};

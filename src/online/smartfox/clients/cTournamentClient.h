#pragma once
#include "cCardData.h"
#include "cChatClient.h"
#include "cDeckDef.h"

enum class eTournamentPhase { CREATED, REGISTRATION, CARD_SELECTION, DECK_BUILDING, ACTIVE, FINISHED, DESTROYED };

struct cTournamentMatch {
    bool IsComplete = false;
    std::int64_t StateEndTime = 0;
};

// Times are the server's.
struct cTournament {
    eTournamentPhase State = eTournamentPhase::CREATED;
    std::int64_t StateEndTime = 0, RoundEndTime = 0;
    int CurrentRound = 0, NumberOfRounds = 0;           // the first round is 0
    std::optional<cTournamentMatch> CurrentMatch;       // the player's own
    int TournamentDefId = -1;
    std::optional<cDeckDef> TournamentDeck;             // likewise
    std::shared_ptr<const cCardData> TournamentCardPool;        // of sealed and draft tournaments
};

// The room of the one tournament that the player takes part in.
class cTournamentClient : public cChatClient {
public:
    explicit cTournamentClient(cSfsConnection& connection) : cChatClient(connection, "TournamentClient", 'i', "Tourneys", "chat_room_tournament") {}
    int CurrentTournamentId = -1;                       // -1 for none
    cTournament Tournament;                             // an empty one outside of a tournament

    void SendUpdateDeck(const std::vector<int>& cards, int heroId) {            // its answer says nothing
        Send(UPDATE_DECK, cSfsObject().PutText(DECK_CARDS, cJson(cards).dump()).PutInt(DECK_HERO, heroId));
    }

private:
    static constexpr char UPDATE_DECK = 'b';
    static constexpr const char *DECK_CARDS = "a", *DECK_HERO = "b";
    void HandleCustomExtensionResponse(char command, const cSfsObject&) override {
        if (command != UPDATE_DECK) ThrowUnknown(command);
    }
};

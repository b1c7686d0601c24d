#pragma once
#include "cChatClient.h"
#include "cEvent.h"
#include "smartfox/tournament/cTournament.h"

// The room of the one tournament that the player takes part in. It keeps the picture of that tournament true, and forgets it as
// soon as the player is out.
class cTournamentClient : public cChatClient {
public:
    explicit cTournamentClient(cSfsConnection& connection) : cChatClient(connection, "TournamentClient", eTournamentRoomCommands::GROUP, "Tourneys", "chat_room_tournament") {}

    int CurrentTournamentId = -1;                       // -1 for none; after a login it is known before the rest
    cTournament Tournament;                             // an empty one outside of a tournament
    cTournament LastTournament;                         // the one before, for whoever still looks at it
    bool ShouldSendLeaveRoom = false;                   // the tournament is over: whoever leaves the lobby leaves the room, too

    void RegisteredForTournament(const cJson& players);
    void SwitchToTournamentChat();

    cQuestion<> SendSelectDraftCard(int card, int draftSelectPhase);
    cReplyCB<> OnSendSelectDraftCardCB;
    void SendUpdateDeck(const std::vector<int>& cards, int heroId);             // its answer says nothing
    cQuestion<> SendLeaveTournament();
    cReplyCB<> OnLeaveTournamentCB;
    cQuestion<> SendPurchaseSealedPacks();
    cReplyCB<> OnPurchasedSealedPacksCB;

    // ---- what comes unasked. The picture is up to date by then
    using cCards = std::vector<int>;
    cReplyCB<const cCards& /*available*/, const cCards& /*deck*/, int /*hero*/, const cJson& /*packs*/> OnNotifySelfDeckChanged;
    struct cDraftOffer {
        cCards Cards;
        int PackDefId, PackNumber, NumberOfPacks, SelectPhase;
        std::int64_t SelectionEndTime;
    };
    cReplyCB<const cDraftOffer&> OnNotifySelectDraftCard;
    cReplyCB<int /*card*/> OnNotifyForceSelectCard;     // the server has chosen for him
    cReplyCB<const std::vector<cCards>& /*contents*/, const std::vector<int>& /*packs*/> OnNotifySealedCardsGranted;
    cReplyCB<> OnNotifyServerBuiltDeck, OnNotifyMatchUpdated, OnNotifyAllMatches, OnNotifyAddPlayerCB, OnNotifyRemovePlayerCB, OnNotifyPlayerStatsUpdated,
        OnNotifyTournamentCancelled;
    cReplyCB<eTournamentPhase, std::int64_t /*end*/> OnNotifyStateUpdated;
    cReplyCB<int /*round*/, std::int64_t /*end*/> OnNotifyRoundUpdated;
    cReplyCB<int /*rank*/> OnNotifyTournamentRewards;   // they are in the record, and saved

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void HandleRoomJoined(const cSfsRoom&) override;
    void HandleRoomVariablesUpdated(const cSfsRoom&) override;
    void HandleRoomExited(const cSfsRoom&) override;
    void HandleCleanUpAfterConnectionLost() override { CleanupTournament(); }
    void CleanupTournament();
    void Pay(const cSfsObject& parameters);
    void LeaveAnswered(const cSfsObject& parameters);
    void SelfDeckChanged(const cSfsObject& parameters);
    void StateUpdated(const cSfsObject& parameters);
    void RoundUpdated(const cSfsObject& parameters);
    void AllMatches(const cSfsObject& parameters);
    void Rejoined(const cSfsObject& parameters);
    void PlayerAdded(const cSfsObject& parameters);
    void PlayerRemoved(const cSfsObject& parameters);
    void StatsUpdated(const cSfsObject& parameters);
    void SealedCardsGranted(const cSfsObject& parameters);
    void Tell(std::string text);                        // a line in the chat
    void WarnOfEnd();

    bool mTakesPart = false;                            // from the registration, or the way into the room, until he is out
    bool mShownRegisterNotifier = false, mShownDeckBuildingNotifier = false;
    cListener mSecondPassed;
};

#pragma once
#include "cLadderClient.h"
#include "names.h"

// The room of a live battle. The server ends the battle from here, and tells what it has brought.
class cRealtimeBattleClient : public cSfsRoomClientBase {
public:
    explicit cRealtimeBattleClient(cSfsConnection& connection) : cSfsRoomClientBase(connection, "RealtimeBattleClient", 'g', "Battles") {}
    cLadderBattleResult LadderResult;                   // of the last live battle in a ladder
    bool OpponentForfeitted = false;                    // in the last live battle
    bool EndedMyTurn = false;                           // the player has, and the server has not started another one yet

    cReplyCB<> OnStartRealtimeBattleCB;                 // a battle is ready, and its screen comes next

    static std::string HashGame();                      // both machines must come to the same one
    void SendRealtimeBattleWinnerMessage(const std::string& hash, eTeam winner, bool wasForfeit, const smartfox::cBattleStats& stats);

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
    void ProcessGameOver(const cSfsObject&);
};

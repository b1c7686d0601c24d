#pragma once
#include "cSfsRoomClientBase.h"

// The room in which players arrange skirmishes. After one of them, both are asked whether they want another.
class cSkirmishClient : public cSfsRoomClientBase {
public:
    explicit cSkirmishClient(cSfsConnection& connection) : cSfsRoomClientBase(connection, "SkirmishClient", 's', "Skirmish") {}
    enum eRematchChoice { CHOICE_DECLINED, CHOICE_ACCEPTED };

    void SendRematchChoice(eRematchChoice choice);      // also from outside of the room
    cReplyCB<> OnRematchChoiceCB;                       // the server has it
    cReplyCB<int> OnOpponentRematchChoiceCB;

private:
    void HandleCustomExtensionResponse(char command, const cSfsObject& parameters) override;
};

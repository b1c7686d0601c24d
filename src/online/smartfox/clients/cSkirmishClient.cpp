#include "cSkirmishClient.h"

namespace {
enum eSkirmishRoomCommands : char { REMATCH_CHOICE = 'e', OPPONENT_REMATCH_CHOICE = 'C' };
constexpr const char* CHOICE = "g";
}

void cSkirmishClient::SendRematchChoice(eRematchChoice choice) {
    cSfsObject parameters;
    parameters.PutInt(CHOICE, choice);
    Send(REMATCH_CHOICE, std::move(parameters));
}

void cSkirmishClient::HandleCustomExtensionResponse(char command, const cSfsObject& parameters) {
    switch (command) {
    case REMATCH_CHOICE: return OnRematchChoiceCB.Call();
    case OPPONENT_REMATCH_CHOICE: return OnOpponentRematchChoiceCB.Call(parameters.GetInt(CHOICE));
    default: ThrowUnknown(command);
    }
}

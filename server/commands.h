// What a player may ask of the game server. A command changes the account and says what goes back; a cRefused leaves
// the account as it was.
#pragma once
#include "cAccount.h"
#include "cServerErrors.h"
#include "cSfsObject.h"

class cStore;

struct cRefused {
    cServerErrors::eError Reason;
};

using cCommand = std::function<cSfsObject(cAccount& account, const cSfsObject& parameters)>;
using cCommands = std::map<std::string, cCommand, std::less<>>;

void offerCampaign(cCommands& commands);
void offerSideNodes(cCommands& commands);
void offerCrafting(cCommands& commands, cStore& store);

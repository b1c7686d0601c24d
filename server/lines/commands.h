// What a player may ask of the game server. A command changes accounts and tables, says what goes back and, through the game
// server, what others hear. All that leaves once the change is on the disk; after a cRefused everything is as it was, and only
// the refusal leaves.
#pragma once
#include "cServerErrors.h"
#include "cSfsObject.h"
#include "playerNames.h"
#include "store/cAccount.h"
#include <concepts>
#include <functional>
#include <optional>

class cBattlePace;
class cStore;

struct cRefused {
    cServerErrors::eError Reason;
    cSfsObject Details{};                               // what goes back beside the reason
};

struct cRequest {
    cAccount& Account;                                  // of whoever asks
    const cSfsObject& Parameters;
    int Room;                                           // to which the command went: he is in it. cSfsMessage::NO_ROOM: to the zone
};

// Most commands concern one player alone, and are functions of his account and the parameters. The others take the whole
// request, and may have nothing to reply.
class cCommand {
public:
    cCommand() = default;
    template<class Function> requires std::invocable<Function, cAccount&, const cSfsObject&>
    cCommand(Function function)
        : mRun([function = std::move(function)](const cRequest& request) { return function(request.Account, request.Parameters); }) {}
    template<class Function> requires std::invocable<Function, const cRequest&>
    cCommand(Function function) : mRun(std::move(function)) {}

    std::optional<cSfsObject> operator()(const cRequest& request) const { return mRun(request); }

private:
    std::function<std::optional<cSfsObject>(const cRequest&)> mRun;
};

// A group's letter, a full stop, and the command's: "H.c".
struct cCommandName : std::string {
    template<class Command> requires std::is_enum_v<Command> cCommandName(Command command) : std::string{Command::GROUP, '.', command} {}
};
using cCommands = std::map<cCommandName, cCommand, std::less<>>;

inline void checkAdministrator(const cAccount& account) {
    if (!(account.Flags & ePlayerFlags::ADMIN)) throw cRefused{cServerErrors::ERROR_FEATURE_DISABLED_ERROR};
}
// A command that only administrators have, with an empty reply.
inline cCommand forAdministrators(std::function<void(cAccount&, const cSfsObject&)> change) {
    return [change = std::move(change)](cAccount& account, const cSfsObject& parameters) {
        checkAdministrator(account);
        change(account, parameters);
        return cSfsObject();
    };
}

void offerCampaign(cCommands& commands, cStore& store, cBattlePace& pace);
void offerSideNodes(cCommands& commands);
void offerSurvival(cCommands& commands, cStore& store);
void offerCrafting(cCommands& commands, cStore& store);
void offerMarket(cCommands& commands, cStore& store);
void offerDecks(cCommands& commands);
void offerLessons(cCommands& commands);
void offerProfiles(cCommands& commands, cStore& store);

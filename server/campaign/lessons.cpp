// Lessons that players take whenever they like. Whoever has done all of them gets a pack of cards, once.
#include "cDefDataMgr.h"
#include "goods/rewards.h"
#include "lines/commands.h"
#include "playerCommands.h"
#include "store/clock.h"
#include <algorithm>

namespace {
using enum cServerErrors::eError;
using namespace eZonePlayerParameters;

cSfsObject showDone(cAccount& account, const cSfsObject&) { return cSfsObject().PutText(ADVANCED_TUTORIALS_COMPLETED, cJson(account.LessonsDone).dump()); }

cSfsObject note(cAccount& account, const cSfsObject& parameters) {
    constexpr int PRIZE = 3;
    const int lesson = parameters.GetInt(ADVANCED_TUTORIAL_DEF_ID);
    std::vector<int>& done = account.LessonsDone;
    const auto isDone = [&done](int id) { return std::ranges::count(done, id) > 0; };
    if (!cGlobals::GameData->AdvancedTutorialDefs().contains(lesson)) throw cRefused{ERROR_TUTORIAL_INVALID_DEF_ID};
    if (isDone(lesson)) throw cRefused{ERROR_TUTORIAL_ALREADY_COMPLETE};
    done.push_back(lesson);
    if (std::ranges::all_of(cGlobals::GameData->AdvancedTutorialsDisplayOrder, isDone))
        account.Send(cMailboxMessageData::MESSAGE_TYPE_ADVANCED_TUTORIAL_REWARD,
                     {unixTime(), 0, "", {{"packDefId", PRIZE}, {"cards", openPack(cGlobals::GameData->GetPackDef(PRIZE))}}});
    return cSfsObject().PutText(PLAYER_PHP_MAILBOX, account.Mail().dump());
}
}

void offerLessons(cCommands& commands) {
    commands[GET_ADVANCED_TUTORIALS_COMPLETED] = showDone;
    commands[ADVANCED_TUTORIAL_COMPLETE] = note;
    commands[ADMIN_RESET_ADVANCED_TUTORIALS] = forAdministrators([](cAccount& account, const cSfsObject&) { account.LessonsDone.clear(); });
}

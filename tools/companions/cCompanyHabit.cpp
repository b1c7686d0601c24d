#include "cCompanyHabit.h"
#include "cPlayerDataMgr.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneChatClient.h"
#include "smartfox/clients/cZoneFriendClient.h"
#include "smartfox/clients/cZonePlayerClient.h"

static cConnectionMgr& server() { return *cGlobals::ConnectionMgr; }

cCompanyHabit::cCompanyHabit(cCompanion& companion) : mCompanion(companion), mNextLine(std::size_t(cGlobals::AuthPlayerId)) {
    server().Connection.OnPrivateMessageReceivedCB = [this](const cSfsTalk& talk) { Hear(talk); };
    server().ZonePlayerClient.OnGetPlayerMailboxCB = [] {
        const cJson& letters = cGlobals::PlayerDataMgr->SmartfoxMailbox;
        if (letters.empty()) return;
        const int id = asInt(member(letters[0], 0));
        server().ZonePlayerClient.SendProcessMailboxMessage(id, true).Then(nullptr, [id](int) {     // he has no room for one more friend
            server().ZonePlayerClient.SendProcessMailboxMessage(id, false);
            return true;
        });
    };
    ReadLetters();
}

void cCompanyHabit::ReadLetters() {
    constexpr double BETWEEN = 4;
    server().ZonePlayerClient.SendGetPlayerMailbox();
    mCompanion.App.time.After(BETWEEN, [this] { ReadLetters(); });
}

void cCompanyHabit::Hear(const cSfsTalk& talk) {
    constexpr double BETWEEN_ANSWERS = 60, THINKING = 2;
    static constexpr std::array LINES{
        "Good evening! I am between two battles.", "Ask me again after the next curtain.", "The lamps are bright tonight, don't you think?",
        "Bring your best deck to the arena. I am often there.", "I have lost a button and a battle today. In that order.",
        "Mind the second key. It is never where people look.", "Somebody has eaten the stage cheese again.", "A pleasure. Do you play with rats or without?"};
    const int player = talk.Sender.Variables.GetInt("PlayerId");
    const std::string name = talk.Sender.Variables.GetText("DisplayName");
    const double now = mCompanion.App.time.Now();
    const auto last = mLastAnswers.find(player);
    if (player == cGlobals::AuthPlayerId || (last != mLastAnswers.end() && now - last->second < BETWEEN_ANSWERS)) return;
    mLastAnswers[player] = now;
    mCompanion.App.time.After(THINKING, [this, player, name] {
        server().ZoneChatClient.SendPrivateMessage(name, LINES[mNextLine++ % LINES.size()]);
        cZoneFriendClient& friends = server().ZoneFriendClient;
        if (friends.IsPlayerAFriend(player) || friends.IsPlayerAlreadyInvited(player)) return;
        friends.AddToInvitedList(player);
        friends.SendCreateFriendRequest(player).Then(nullptr, [](int) { return true; });
    });
}

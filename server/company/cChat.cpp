#include "cChat.h"
#include "cConstants.h"
#include "chatCommands.h"
#include "lines/characters.h"
#include "playerNames.h"
#include "store/clock.h"

using enum cServerErrors::eError;
using namespace eZoneChatParameters;

cChat::cChat(cGameServer& game) : mGame(game) {
    constexpr int ROOMS = 9;
    constexpr std::size_t PLACES = 100;
    for (int number = 1; number <= ROOMS; ++number) game.Rooms.Open("Chat" + std::to_string(number), "Chat", {}, PLACES);
    game.Rooms.AllowJoining("Chat");
    game.OnLogin.push_back([this, &game](int player) {
        if (game.Store.Load(player).Flags & ePlayerFlags::CHAT_BAN) mBanned.insert(player);
        const std::vector<const cRoom*> rooms = game.Rooms.OfGroup("Chat");
        const auto free = std::ranges::find_if(rooms, [](const cRoom* room) { return room->People.size() < room->MostPeople; });
        if (free != rooms.end()) game.Rooms.Enter(player, (*free)->Id);
    });
    game.OnGone.push_back([this](int player) {
        mLines.erase(player);
        mBanned.erase(player);
    });
    game.MayTalk = [this](int player, const cRoom&, const std::string& text) { return MayTalk(player, text); };
    game.Commands[SEND_PRIVATE_MESSAGE] = [this](const cRequest& request) { return Whisper(request); };
    game.Commands[BAN_PLAYER_FROM_CHAT] = [this](const cRequest& request) { return Ban(request); };
    LookForEndedBans();
}

// ------------------------------------------------------------------ bans
static cSfsObject flagsOf(const cAccount& account) { return cSfsObject().PutInt(PLAYER_FLAGS, account.Flags); }

void cChat::TellBanned(const cAccount& account) {
    if (mBanned.insert(account.Id).second) mGame.Push(account.Id, NOTIFY_BAN_CHANGED, flagsOf(account));
}

void cChat::LookForEndedBans() {
    mNextLook = mGame.AfterExactly(1, [this] { LookForEndedBans(); });
    std::erase_if(mBanned, [this](int player) {
        cAccount account = mGame.Store.Load(player);
        account.CatchUp(unixTime());
        const bool hasEnded = !(account.Flags & ePlayerFlags::CHAT_BAN);
        if (hasEnded) mGame.Push(player, NOTIFY_BAN_CHANGED, flagsOf(account));
        return hasEnded;
    });
}

// ------------------------------------------------------------------ words
bool cChat::MayTalk(int player, const std::string& text) {
    using namespace std::chrono;
    constexpr int LONGEST_LINE = 200;
    constexpr std::size_t MOST_LINES = 10;
    constexpr std::int64_t WITHIN = 2000;
    if (charactersIn(text) > LONGEST_LINE) return false;
    if (const cAccount account = mGame.Store.Load(player); account.IsBannedFromChat(unixTime())) {
        TellBanned(account);                            // by the operator, perhaps
        return false;
    }
    std::deque<std::int64_t>& lines = mLines[player];
    const std::int64_t now = duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
    while (!lines.empty() && lines.front() <= now - WITHIN) lines.pop_front();
    if (lines.size() >= MOST_LINES) return false;
    lines.push_back(now);
    return true;
}

std::optional<cSfsObject> cChat::Whisper(const cRequest& request) {
    const std::string &name = request.Parameters.GetText(RECEIVER_NAME), text = onOneLine(request.Parameters.GetText(MESSAGE));
    const int sender = request.Account.Id;
    if (!MayTalk(sender, text)) return {};
    const std::optional<int> receiver = mGame.Store.FindPlayer(name);
    if (receiver && mGame.IsOnline(*receiver))
        mGame.SendPrivately(sender, *receiver, text, cSfsObject().PutText(RECEIVER_NAME, mGame.Store.Load(*receiver).Name).PutInt(RECEIVER_PLAYER_ID, *receiver));
    else mGame.Push(sender, NOTIFY_PRIVATE_MESSAGE_FAILED, cSfsObject().PutText(RECEIVER_NAME, name));
    return {};
}

std::optional<cSfsObject> cChat::Ban(const cRequest& request) {
    constexpr int MOST_HOURS = cAccount::LONGEST_CHAT_BAN / cConstants::SECONDS_IN_HOUR;
    if (!(request.Account.Flags & ePlayerFlags::CHAT_MODERATOR)) throw cRefused{ERROR_NOT_A_MODERATOR};
    const std::optional<int> player = mGame.Store.FindPlayer(request.Parameters.GetText(BAN_USER_NAME));
    if (!player) throw cRefused{ERROR_PLAYER_DOES_NOT_EXIST};
    if (*player == request.Account.Id) throw cRefused{ERROR_CAN_NOT_BAN_SELF};
    if (!mGame.IsOnline(*player)) throw cRefused{ERROR_PLAYER_NOT_ONLINE};
    cAccount& account = mGame.Store.Account(*player);
    const bool isForEver = account.Flags & ePlayerFlags::CHAT_BAN && account.ChatBanEnd == 0;
    const std::int64_t end = unixTime() + std::clamp(request.Parameters.GetInt(BAN_TIME), 1, MOST_HOURS) * cConstants::SECONDS_IN_HOUR;
    if (!isForEver) account.ChatBanEnd = std::max(account.ChatBanEnd, end);
    account.Flags |= ePlayerFlags::CHAT_BAN;
    TellBanned(account);
    return cSfsObject();
}

#include "cGuildHabit.h"
#include "cServerErrors.h"
#include "cTimeMgr.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cGuildClient.h"
#include "smartfox/clients/cWarClient.h"
#include "smartfox/clients/cZoneGuildClient.h"
#include "texts.h"

static constexpr std::array NAMES{"Lamplighters", "NightOwls", "WalnutLodge", "OldBridge", "TinyThunder", "SecondRow", "VelvetRope", "PaperCrowns", "MidnightTea",
    "LostUmbrellas", "BrassSection", "TrapdoorClub", "CandleCourt", "MothAndFlame", "LastEncore", "RoofGarden", "QuietStorm", "SugarMice", "TheUnderstudies",
    "StageLeft"};
static constexpr double BETWEEN_LOOKS = 5;

static cZoneGuildClient& guilds() { return cGlobals::ConnectionMgr->ZoneGuildClient; }
static cGuildClient& room() { return cGlobals::ConnectionMgr->GuildClient; }

static void welcome(int letter, const std::string& name) {
    room().SendGuildAcceptMailboxMessage(letter, true).Then([name] { room().SendPostToMessageBoard("Welcome, " + name + "! Sit where you like."); }, [letter](int error) {
        if (error == cServerErrors::ERROR_TOO_MANY_MEMBERS || error == cServerErrors::ERROR_APPLICATION_CANCELLED) room().SendGuildAcceptMailboxMessage(letter, false);
        return true;                                    // else he does not run the guild any more
    });
}

cGuildHabit::cGuildHabit(cCompanion& companion, std::size_t number, std::size_t count, std::set<std::string> names, int hurry)
    : mCompanion(companion), mNumber(number), mCount(count), mHurry(hurry), mNames(std::move(names)), mKind(eKind(number % 3)) {
    room().OnErrorCB = [](int, char) { return true; };  // somebody else was quicker
    guilds().OnErrorCB = [this](int error, char) {
        if (error == cServerErrors::ERROR_NAME_IN_USE) ++mNamesTaken;
        if (error == cServerErrors::ERROR_INSUFFICIENT_CURRENCY) mKind = FOLLOWS;      // he has led one before
        return true;
    };
    guilds().OnGuildJoinedEvent = [] { guilds().SendJoinGuild(); };
    guilds().OnGuildLeftEvent = [] {
        cWarClient& war = cGlobals::ConnectionMgr->WarClient;
        if (war.RoomState() == eRoomState::JOINING_ROOM) war.CleanUpAfterConnectionLost();
        room().Guild = std::make_shared<cGuild>();
    };
    guilds().OnCreateGuildCB = [](int, const cJson&) { guilds().SendJoinGuild(); };
    guilds().OnGetGuildListCB = [this](const std::vector<cGuildInfo>& found) {
        mGuilds.clear();
        for (const cGuildInfo& guild : found) mGuilds.push_back(guild.GuildId);
        if (!found.empty()) std::rotate(mGuilds.begin(), mGuilds.begin() + std::ptrdiff_t(mNumber / 3 % found.size()), mGuilds.end());
        AskNext();
    };
    guilds().OnGetGuildStatsCB = [this](int guild, const cGuildStats& stats) {
        const auto leader = std::ranges::find(stats.Members, int(STATUS_KING), &cGuildMember::Status);
        const bool isCompanion = leader != stats.Members.end() && mNames.contains(toLower(leader->PlayerInfo.PlayerName));
        if (isCompanion == (mKind == FOLLOWS)) guilds().SendApplyToGuild(guild);
        else AskNext();
    };
    room().OnGetGuildMailboxCB = [this] {
        constexpr int LONGEST_PAUSE = 6;
        for (const cGuildMailMessage& letter : *room().Guild->MailboxMessages)
            if (const int id = letter.MessageId; mLetters.insert(id).second)
                mCompanion.App.time.After((BETWEEN_LOOKS + id % LONGEST_PAUSE) / mHurry, [id, name = letter.MessageParams.at(1).GetPlayerValue().PlayerName] { welcome(id, name); });
    };
    if (mKind == IS_FREE && room().Guild->GuildId == -1) guilds().SendSetGuildRecruitListStatus(true);
    Look();
}

void cGuildHabit::Look() {
    mCompanion.App.time.After(BETWEEN_LOOKS / mHurry, [this] { Look(); });
    if (room().Guild->GuildId != -1) Lead();
    else if (mKind == LEADS) guilds().SendCreateGuild(NAMES[(mNumber / 3 + mNamesTaken) % NAMES.size()], false);
    else LookForGuild();
}

// Also a guild that somebody has handed over to him.
void cGuildHabit::Lead() {
    cGuild& guild = *room().Guild;
    if (guild.Members.empty() || guild.SelfPlayerSlot().GuildStatus != STATUS_KING) return;
    if (!guild.RecruitModeEnabled) room().SendSetRecruitMode(true);
    if (guild.MailboxMessageCount > 0) room().SendGuildGetGuildMailbox();
}

// Those who are free take turns, each for a minute: so nobody has them all at his door at once.
void cGuildHabit::LookForGuild() {
    const std::int64_t minute = cGlobals::TimeMgr->CurrentTime() * mHurry / 60, turns = std::max<std::int64_t>(std::int64_t(mCount / 3), 1);
    if (std::exchange(mMinute, minute) == minute) return;
    if (mKind == FOLLOWS || minute % turns == std::int64_t(mNumber / 3) % turns) guilds().SendGetGuildList();
}

void cGuildHabit::AskNext() {
    if (mGuilds.empty()) return;
    const int guild = mGuilds.back();
    mGuilds.pop_back();
    guilds().SendGetGuildStats(guild);
}

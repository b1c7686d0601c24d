#include "cmpPlayerMailPopup.h"
#include "cPlayerDataMgr.h"
#include "cUtils.h"
#include "frame/cAchievementMgr.h"
#include "frame/shortcuts.h"
#include "popups/cmpPlayerProfilePopup.h"
#include "popups/rdrPlayer.h"
#include "portal/cPortalMgr.h"
#include "screens/guild/cmpGuildProfilePopup.h"
#include "screens/guild/guildColumns.h"
#include "screens/guild/rdrGuildSelector.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/cQuorvansExceptionDecoder.h"
#include "smartfox/clients/cZonePlayerClient.h"

using Look = cQuorvansUiConstants;
using ui::Ref;

cmpPlayerMailPopup::cmpPlayerMailPopup(cPlayerMailMessage message, std::function<void()> processedCB)
    : mMessage(std::move(message)), mProcessedCB(std::move(processedCB)),
      mPanel(mUiFactory.CreateImage(0, Scale(cConstants::GAME_HEIGHT), "popup_small", {}, {.hAlign = eKivoHAlign::CENTER})), mPanelFactory(*mPanel) {
    mPanelFactory.CreateContainer(0, 0, mPanel->Width(), mPanel->Height());
    mPanelFactory.CreateQuorvansCloseButton(Scale(526), Scale(24), [this](cComponentData&) { Close(); })->name = "close";
    CreateTitles();
    CreateBody();
    if (IsFromPlayer()) CreatePlayerRow();
    if (IsFromGuild()) CreateGuildRow();
    CreateButtons();
    ShowPopupCB = [this] { SlideIn(*mPanel); };
}

// ---- what it says

void cmpPlayerMailPopup::CreateTitles() {
    static const std::map<int, std::pair<const char*, const char*>> TEXTS{
        {MESSAGE_GUILD_APPLICATION_RESPONSE, {"guild_message", "message_from"}}, {MESSAGE_GUILD_INVITATION, {"guild_invite", "invite_from"}},
        {MESSAGE_KICKED_FROM_GUILD, {"guild_message", "message_from"}}, {MESSAGE_PLAYER_STATUS_CHANGED, {"guild_message", "message_from"}},
        {MESSAGE_FRIEND_REQUEST, {"friend_request", "request_from"}}, {MESSAGE_UNFRIEND_NOTIFICATION, {"friend_reject", "message_from"}},
        {MESSAGE_BONUS_HONOR_EARNED, {"reward", "bonus_honor"}}, {MESSAGE_TOTAL_HONOR_EARNED_FROM_WAR, {"end_of_war", "end_of_war_honor"}},
        {MESSAGE_WEEKLY_LADDER_REWARD, {"weekly_ladder_reward", ""}}, {MESSAGE_TOTAL_COINS_EARNED_FROM_WAR, {"end_of_war", "end_of_war_coins"}},
        {MESSAGE_TOURNAMENT_CANCELLED, {"tournament_cancelled", "tournament_cancelled"}}};
    const auto texts = TEXTS.find(mMessage.MessageType);
    if (texts == TEXTS.end()) return;
    const auto& [title, subtitle] = texts->second;
    mPanelFactory.CreateLabelIn({Scale(147), Scale(13), Scale(286), Scale(46)}, Look::LabelStyleHeaderKelmScot, Scale(34),
                                {.text = L("player_mail_title_" + std::string(title)), .textAlign = ui::TextStyle::Centre});
    if (!*subtitle) return;
    const std::string name = IsFromPlayer() ? Parameter(0).GetPlayerValue().PlayerName : IsFromGuild() ? Parameter(0).GetGuildInfo().GuildName : "";
    mPanelFactory.CreateLabelIn({Scale(75), Scale(76), Scale(430), Scale(34)}, Look::LabelStyleGoldKelmScot, Scale(26),
                                {.text = replaceFirst(L("player_mail_subtitle_" + std::string(subtitle)), "[name]", name), .textAlign = ui::TextStyle::Centre});
}

void cmpPlayerMailPopup::AddText(const std::string& text, double y, double height) {
    mPanelFactory.CreateLabelIn({Scale(77), Scale(y), Scale(426), Scale(height)}, Look::LabelStyleBodyKomika, Scale(22),
                                {.maxTextWidth = int(Scale(426)), .text = text, .textAlign = ui::TextStyle::Centre, .verticalSpacing = Scale(-2)});
}

Ref<cKivoImage> cmpPlayerMailPopup::Icon(const char* iconName, double scale) {
    return mPanelFactory.CreateImage(0, 0, iconName, {.bitmapDataScale = Scale(scale)}, {.filters = {{Look::DropShadow}}, .vAlign = eKivoVAlign::CENTER});
}

void cmpPlayerMailPopup::AddAmounts(const std::vector<std::pair<Ref<cKivoImage>, int>>& amounts) {
    constexpr double MIDDLE = 226, GAP = 6, BETWEEN = 14;
    cKivoGroup::cElements pairs;
    for (const auto& [icon, amount] : amounts)
        pairs.push_back(mPanelFactory.CreateHGroup(0, 0, {icon, mPanelFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(40),
            {.text = std::to_string(amount)}, {.vAlign = eKivoVAlign::CENTER})}, Scale(GAP), {.vAlign = eKivoVAlign::CENTER}));
    const auto row = mPanelFactory.CreateHGroup(0, 0, std::move(pairs), Scale(BETWEEN), {.hAlign = eKivoHAlign::CENTER});
    row->y = Scale(MIDDLE) - row->Height() / 2;
}

void cmpPlayerMailPopup::CreateBody() {
    constexpr double BELOW_SUBTITLE = 118, TWO_LINES = 56, HONOUR_SCALE = .8, COIN_SCALE = .25, HIGHER = -60;
    const auto text = [](const char* key) { return L("player_mail_" + std::string(key)); };
    const auto rank = [this](std::size_t index) { return L("player_guild_status_" + std::to_string(Parameter(index).GetIntValue())); };
    const auto war = [&](const char* currency) {
        return text(((Parameter(2).GetIntValue() == 1 ? "end_of_war_won_" : "end_of_war_loss_") + std::string(currency)).c_str());
    };
    switch (mMessage.MessageType) {
    case MESSAGE_GUILD_APPLICATION_RESPONSE:
        mHasJoinedGuild = Parameter(2).GetIntValue() == 1;
        return AddText(text(mHasJoinedGuild ? "guild_application_accepted" : "guild_application_rejected"));
    case MESSAGE_GUILD_INVITATION:
        return server().ZoneGuildClient.SendGetGuildStats(Parameter(0).GetGuildInfo().GuildId).Then(
            Bind([this](int, const cGuildStats& stats) { ShowGuildStats(stats); }), Bind([this](int errorId) {
            if (errorId != cServerErrors::ERROR_GUILD_DOES_NOT_EXIST) return false;
            Answer(false);                              // or the letter would come again and again
            popups().CloseGenericKivoComponentPopup();
            guild::showGuildGone();
            return true;
        }));
    case MESSAGE_KICKED_FROM_GUILD: return AddText(text("guild_kicked"));
    case MESSAGE_PLAYER_STATUS_CHANGED:
        return AddText(replaceFirst(replaceFirst(text("guild_status_changed"), "[oldstatus]", rank(2)), "[newstatus]", rank(3)));
    case MESSAGE_FRIEND_REQUEST: return AddText(replaceFirst(text("friend_invite"), "[name]", Parameter(0).GetPlayerValue().PlayerName));
    case MESSAGE_UNFRIEND_NOTIFICATION: return AddText(replaceFirst(text("friend_reject"), "[name]", Parameter(0).GetPlayerValue().PlayerName));
    case MESSAGE_BONUS_HONOR_EARNED:
        AddText(text("bonus_honor"), BELOW_SUBTITLE, TWO_LINES);
        return AddAmounts({{Icon("honor", HONOUR_SCALE), Parameter(1).GetIntValue()}});
    case MESSAGE_TOTAL_HONOR_EARNED_FROM_WAR:
        AddText(war("honor"), BELOW_SUBTITLE, TWO_LINES);
        return AddAmounts({{Icon("honor", HONOUR_SCALE), Parameter(1).GetIntValue()}});
    case MESSAGE_WEEKLY_LADDER_REWARD: return CreateWeeklyReward();
    case MESSAGE_TOTAL_COINS_EARNED_FROM_WAR:
        AddText(war("gold"), BELOW_SUBTITLE, TWO_LINES);
        return AddAmounts({{Icon("coin", COIN_SCALE), Parameter(1).GetIntValue()}});
    case MESSAGE_TOURNAMENT_CANCELLED: {
        const bool isCredit = eCurrencyType(Parameter(0).GetIntValue()) == eCurrencyType::CURRENCY_TOURNAMENT_CREDIT;
        return AddText(replaceFirst(replaceFirst(text("tournament_cancelled"), "[amount]", std::to_string(Parameter(1).GetIntValue())), "[currencyType]",
                                    L(isCredit ? "currency_tournament_credit" : "currency_1_plural")), 190 + HIGHER);
    }
    default: return;
    }
}

void cmpPlayerMailPopup::CreateWeeklyReward() {
    constexpr double FIRST = 78, SECOND = 108, THIRD = 146, LINE = 28, GAP = 6;
    constexpr int BEST = 10;
    const int place = Parameter(0).GetIntValue(), coins = Parameter(1).GetIntValue(), gems = Parameter(2).GetIntValue();
    mPanelFactory.CreateHGroup(0, Scale(FIRST), {mPanelFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(22), {.text = L("player_mail_weekly_placed_1")}),
        mPanelFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(24), {.text = GetRankString(place)})}, Scale(GAP), {.hAlign = eKivoHAlign::CENTER});
    AddText(L("player_mail_weekly_placed_2"), SECOND, LINE);
    AddText(L("player_mail_weekly_rewarded"), THIRD, LINE);
    std::vector<std::pair<Ref<cKivoImage>, int>> amounts;
    if (gems > 0) amounts.emplace_back(Icon("header_gem"), gems);
    if (coins > 0) amounts.emplace_back(Icon("header_coin"), coins);
    AddAmounts(amounts);
    if (place > BEST) return;
    player().SetFeatureFlag(eFeatureFlags::PLACED_IN_TOP_10_ROTATING, 1);
    player().CheckAllCardUnlocks();
    cGlobals::AchievementMgr->ShowNextAchievementPopup();
}

void cmpPlayerMailPopup::ShowGuildStats(const cGuildStats& stats) {
    constexpr double Y = 190, HEIGHT = 74, GAP = 30;
    const auto line = [this](const char* key, const std::string& value) {
        const std::string name = "player_mail_guild_invitation_" + std::string(key);
        return mPanelFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(20),
            {.htmlText = replaceFirst(L(name), "[" + std::string(key) + "]", "<font size='" + std::to_string(int(Scale(24))) + "'>" + value + "</font>")},
            {.vAlign = eKivoVAlign::CENTER});
    };
    const auto standing = mPanelFactory.CreateVGroup(0, 0, {line("rank", std::to_string(stats.Rank)), line("points", std::to_string(stats.Points))}, 0,
                                                     {.vAlign = eKivoVAlign::CENTER});
    const auto row = mPanelFactory.CreateHGroup(0, 0, {standing, line("members", std::to_string(stats.Members.size()) + "/" + std::to_string(cConstants::MAX_GUILD_MEMBERS))},
                                                Scale(GAP), {.hAlign = eKivoHAlign::CENTER});
    row->y = Scale(Y) + (Scale(HEIGHT) - row->Height()) / 2;
}

void cmpPlayerMailPopup::CreatePlayerRow() {
    constexpr double X = 156, Y = 124;
    const cServerPlayerInfo player = Parameter(0).GetPlayerValue();
    const auto clicked = [this, id = player.PlayerId](rdrPlayer&) {
        mProfileToOpen = id;
        Close();
    };
    mPanelFactory.AddComponent(Scale(X), Scale(Y), ui::New<rdrPlayer>(cRendererArgs{.Data = std::make_shared<rPlayerData>(player, clicked)}));
}

void cmpPlayerMailPopup::CreateGuildRow() {
    constexpr double X = 156, Y = 124;
    const auto clicked = [this](int id) {
        mGuildToOpen = id;
        Close();
    };
    const auto row = mPanelFactory.AddComponent(Scale(X), Scale(Y), ui::New<rdrGuildSelector>(cRendererArgs{
        .Data = std::make_shared<rGuildSelectorData>(Parameter(0).GetGuildInfo(), nullptr, "", clicked)}));
    if (mHasJoinedGuild && cPortalMgr::GetInstance().Portal().CanInviteFriends()) row->pointer = row->pointerChildren = false;
}

// ---- the player's answer

void cmpPlayerMailPopup::CreateButtons() {
    constexpr double Y = 276, GAP = 20;
    const auto button = [this](const char* key, const char* name, const char* image, bool accepts) {
        return mPanelFactory.CreateQuorvansButton(0, 0, image, [this, accepts](cComponentData&) { Answer(accepts); }, L("player_mail_button_" + std::string(key)),
                                                  {.fontSizeOverride = Scale(28)}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = name});
    };
    const bool isQuestion = mMessage.MessageType == MESSAGE_GUILD_INVITATION || mMessage.MessageType == MESSAGE_FRIEND_REQUEST;
    cKivoGroup::cElements buttons;
    if (isQuestion) buttons = {button("accept", "accept", Look::BUTTON_SIZE_60_150_GREEN, true), button("reject", "decline", Look::BUTTON_SIZE_60_150_RED, false)};
    else buttons = {button("okay", "okay", Look::BUTTON_SIZE_60_150, true)};
    mButtons = mPanelFactory.CreateHGroup(0, Scale(Y), std::move(buttons), Scale(GAP), {.hAlign = eKivoHAlign::CENTER});
}

static bool explainRefusal(int errorId) {
    using enum cServerErrors::eError;
    const char* const reason = errorId == ERROR_ALREADY_IN_GUILD ? "join_guild" : errorId == ERROR_INVITATION_EXPIRED ? "invitation_expired"
                             : errorId == ERROR_FRIEND_LIST_FULL ? "friend_list_full"
                             : errorId == ERROR_THEIR_FRIEND_LIST_FULL ? "their_friend_list_full" : nullptr;
    if (!reason) return false;
    const std::string key = "player_mail_error_" + std::string(reason);
    popups().CreateSimplePopup(L(key + "_title"), L(key + "_text"), "popup_icon_error", L("okay"));
    return true;
}

// The player may have closed the letter when the server's word comes.
void cmpPlayerMailPopup::Answer(bool accepted) {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    mButtons->SetEnabled(false);
    mButtons->pointerChildren = false;
    const auto processed = mProcessedCB;
    const int id = mMessage.MessageId;
    server().ZonePlayerClient.SendProcessMailboxMessage(id, accepted).Then([processed, close = Bind([this] { Close(); })] {
        if (processed) processed();
        close();
    }, [processed, id](int errorId) {
        cJson& mailbox = player().SmartfoxMailbox;
        mailbox.erase(std::remove_if(mailbox.begin(), mailbox.end(), [id](const cJson& letter) { return asInt(member(letter, 0)) == id; }), mailbox.end());
        if (processed) processed();
        return explainRefusal(errorId);
    });
}

void cmpPlayerMailPopup::Close() {
    SlideOut(*mPanel, [letter = mMessage, processed = mProcessedCB, player = mProfileToOpen, guild = mGuildToOpen, hasJoined = mHasJoinedGuild] {
        popups().CloseGenericKivoComponentPopup();
        if (cPortalMgr& portals = cPortalMgr::GetInstance(); hasJoined && portals.Portal().CanInviteFriends()) return portals.Portal().ShowInviteFriendsPopup(false);
        if (player == -1 && guild == -1) return;
        // He comes back to the letter, which he has not answered yet.
        const auto reopen = [letter, processed] { popups().ShowGenericKivoComponentPopup(ui::New<cmpPlayerMailPopup>(letter, processed)); };
        if (guild != -1) popups().ShowGenericKivoComponentPopup(ui::New<cmpGuildProfilePopup>(guild, nullptr, reopen));
        else popups().ShowGenericKivoComponentPopup(ui::New<cmpPlayerProfilePopup>(player, reopen));
    });
}

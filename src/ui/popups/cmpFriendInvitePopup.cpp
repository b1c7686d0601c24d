#include "cmpFriendInvitePopup.h"
#include "cDefDataMgr.h"
#include "cSocialDefs.h"
#include "cardface/cmpCardTooltip.h"
#include "cardface/cmpStaticCard.h"
#include "frame/shortcuts.h"
#include "portal/cPortalMgr.h"

using Look = cQuorvansUiConstants;

static bool isKnown(const cFriendRewardDef& reward) { return reward.ItemType == "COINS" || reward.ItemType == "GEMS" || reward.ItemType == "CARD"; }

cmpFriendInvitePopup::cmpFriendInvitePopup() : cmpPortalPopup("friend_popup", "friend_invite_popup_title") {
    constexpr std::size_t RUNGS = 3;
    CreateControls();
    std::vector<const cFriendRewardDef*> rewards;
    for (const auto& [id, reward] : game().FriendRewardDefs())
        if (isKnown(*reward)) rewards.push_back(reward.get());
    std::ranges::stable_sort(rewards, {}, &cFriendRewardDef::FriendsRequired);
    for (std::size_t i = 0; i < std::min(rewards.size(), RUNGS); ++i) CreateRewardContainer(int(RUNGS - 1 - i), *rewards[i]);     // upwards
    mPanelFactory.CreateLabelIn({Scale(44), Scale(438), Scale(290), Scale(60)}, Look::LabelStyleBodyKomika, Scale(20),
        {.maxTextWidth = int(Scale(290)), .text = L("friend_invite_popup_earn_bonuses_text"), .textAlign = ui::TextStyle::Centre});
    ShowPopupCB = [this] { portal().SocialGetFriends(cPortalInst::FRIEND_LIST_INVITABLE, Await([this](const cPortalPlayers& friends) { FriendsArrived(friends); })); };
}

void cmpFriendInvitePopup::CreateControls() {
    constexpr double TOP = 84, FIELD_X = 498, FIELD_WIDTH = 152, FIELD_HEIGHT = 36, TEXT_WIDTH = 136, CORNER = 6;
    constexpr int LONGEST = 32;
    const cKivoOptions pressed{.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER};
    mPanelFactory.CreateQuorvansButton(Scale(344), Scale(TOP), Look::BUTTON_SIZE_44_146, [this](cComponentData&) { mFriendList->SelectAll(); },
                                       L("friend_invite_popup_select_all_button"), {.fontSizeOverride = Scale(22)}, pressed)->name = "select_all";
    mPanelFactory.CreateRectangle(Scale(FIELD_X), Scale(TOP + 4), Scale(FIELD_WIDTH), Scale(FIELD_HEIGHT),
        {.ellipseHeight = Scale(2 * CORNER), .ellipseWidth = Scale(2 * CORNER), .fillColor = Look::COLOR_WHITE, .outlineColor = Look::COLOR_DARK_BROWN});
    mSearchBox = mPanelFactory.AddComponent(Scale(FIELD_X + (FIELD_WIDTH - TEXT_WIDTH) / 2), Scale(TOP + 7), ui::New<cKivoTextInput>("Komika", Scale(24),
        Look::TITLE_FONT_COLOR, cKivoTextInputOptions{.defaultText = L("deck_manager_search_box"), .defaultTextAlpha = .65, .maxChars = LONGEST,
            .onChange = [this](const std::string&) { if (mFriendList) mFriendList->Refresh(); }, .restrict = "A-Za-z0-9 '", .width = Scale(TEXT_WIDTH)}),
        {.name = "search"});
    const auto glass = mPanelFactory.CreateImage(Scale(658), Scale(TOP), Look::BUTTON_SIZE_44_44, {}, {.mouseChildren = false, .mouseEnabled = false});
    glass->AddChildComponent(mPanelFactory.CreateImage(0, 0, "heroinfo_magglass"))->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    mInviteButton = mPanelFactory.CreateQuorvansButton(Scale(418), Scale(418), Look::BUTTON_SIZE_60_235_GREEN, [this](cComponentData&) { Invite(); },
                                                       L("friend_invite_popup_invite_friends_button"), {.fontSizeOverride = Scale(28)}, pressed);
    mInviteButton->name = "invite";
    mInviteButton->SetEnabled(false);
}

// ---- what it brings

void cmpFriendInvitePopup::CreateRewardContainer(int rung, const cFriendRewardDef& reward) {
    constexpr double X = 136, Y = 88, STEP = 116, WIDTH = 174, GAP = 6, COIN = .9, BESIDE = 28;
    const double top = Scale(Y + rung * STEP);
    const bool isMany = reward.ItemQuantity > 1, isCard = reward.ItemType == "CARD";
    const double iconY = isCard ? 69 : 58, rewardY = isCard ? 56 : 78, aside = isCard ? BESIDE : 0;        // a card has no room below it
    const auto friends = mPanelFactory.CreateHGroup(0, 0, {
        mPanelFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(32), {.text = std::to_string(reward.FriendsRequired)}),
        mPanelFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(20),
            {.text = L(reward.FriendsRequired > 1 ? "friend_invite_popup_friends_text" : "friend_invite_popup_friend_text")}, {.vAlign = eKivoVAlign::CENTER})}, Scale(GAP));
    friends->x = Scale(X + WIDTH / 2) - friends->Width() / 2;
    friends->y = top;

    ui::Ref<cKivoComponent> icon;
    std::string text;
    if (isCard) {
        icon = mPanelFactory.AddComponent(0, 0, ui::New<cmpStaticCard>(reward.ItemDefId, eCardScale::CARD_SCALE_TINY));
        icon->SetTooltip(ui::New<cmpCardTooltip>(reward.ItemDefId, false));
        text = L("invite_reward_card");
    } else {
        const bool isCoins = reward.ItemType == "COINS";
        const std::string currency = isCoins ? "currency_1" : "currency_2";
        icon = mPanelFactory.CreateImage(0, 0, isCoins ? "header_coin" : "header_gem", {.bitmapDataScale = COIN}, {.filters = std::vector{Look::DropShadow}});
        text = replaceFirst(L(isCoins ? "invite_reward_coins" : "invite_reward_gems"), isCoins ? "[Coins]" : "[Gems]", L(isMany ? currency + "_plural" : currency));
    }
    icon->x = Scale(X + WIDTH / 2 - aside) - icon->Width() / 2;
    icon->y = top + Scale(iconY) - icon->Height() / 2;
    mPanelFactory.CreateLabelIn({Scale(X + aside), top + Scale(rewardY), Scale(WIDTH), Scale(26)}, Look::LabelStyleGoldKomika, Scale(20),
                                {.text = std::to_string(reward.ItemQuantity) + " " + text, .textAlign = ui::TextStyle::Centre}, {.mouseEnabled = false});
}

void cmpFriendInvitePopup::CreateMeter(int joined) {
    constexpr double X = 48, Y = 88, HEIGHT = 342, GROUND_WIDTH = 57, GROUND_HEIGHT = 330, FILL = 56, LOWEST = 13, REST = 318, WIDTH = 71;
    constexpr int FULL = 10;
    constexpr std::uint32_t NIGHT = 0x1B1430;
    const auto box = mPanelFactory.AddComponent(Scale(X), Scale(Y), ui::New<cKivoContainer>(Scale(WIDTH), Scale(HEIGHT)));
    const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER};
    box->AddChildComponent(mPanelFactory.CreateRectangle(0, 0, Scale(GROUND_WIDTH), Scale(GROUND_HEIGHT), {.fillColor = NIGHT, .outlineThickness = 0}, centred));
    const auto fill = box->AddChildComponent(mPanelFactory.CreateImage(0, 0, "friend_meter_fill"));
    fill->smooth = false;
    fill->Resize(Scale(FILL), Scale(LOWEST) + std::floor(Scale(REST) * std::min(joined, FULL) / FULL));
    fill->x = (box->Width() - fill->Width()) / 2;
    fill->y = box->Height() - fill->Height();
    box->AddChildComponent(mPanelFactory.CreateImage(0, 0, "friend_meter_frame"));
}

// ---- whom to invite

void cmpFriendInvitePopup::FriendsArrived(const cPortalPlayers& friends) {
    constexpr double SLIDE_AMPLITUDE = 3, SLIDE_PERIOD = 2, LIST_HEIGHT = 220, LABEL_Y = 234;
    constexpr int ROWS = 7;
    CreateMeter(std::max(0, int(std::ranges::count_if(friends, &cPortalPlayer::IsAppUser)) - portal().InitialAppFriends()));
    mFriendList = mPanelFactory.AddComponent(Scale(352), Scale(140), ui::New<cmpFriendList>(friends, ROWS, LIST_HEIGHT, LABEL_Y,
        [this](int selected) { mInviteButton->SetEnabled(selected > 0); },
        [this](const cPortalPlayer& each) { return !each.IsAppUser && toLower(each.UserName).find(toLower(mSearchBox->Text())) != std::string::npos; }));
    Open(Look::POPUP_SLIDE_UP_SPEED, ui::ease::ElasticOut(SLIDE_AMPLITUDE, SLIDE_PERIOD));
}

void cmpFriendInvitePopup::Invite() {
    portal().SocialInviteFriends({.Title = L("friend_invite_popup_fb_popup_title"), .Message = L("friend_invite_popup_fb_popup_text"),
        .Friends = mFriendList->Selected()}, Await([this](bool wentOut) {
            if (wentOut) Close(mCloseSeconds);
            else pointerChildren = true;
        }));
}

void cmpFriendInvitePopup::Unanswered() {
    if (mFriendList) cmpPortalPopup::Unanswered();
    else popups().CloseGenericKivoComponentPopup();             // nobody has seen it
}

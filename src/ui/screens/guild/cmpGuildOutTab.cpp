#include "cmpGuildOutTab.h"
#include "cDefDataMgr.h"
#include "cDeploymentConfig.h"
#include "cPlayerDataMgr.h"
#include "cResourceMgr.h"
#include "frame/cQuorvansSounds.h"
#include "frame/cmpSmallMessagePopup.h"
#include "frame/shortcuts.h"
#include "popups/cmpSocialUnlockPopup.h"
#include "portal/cPortalMgr.h"
#include "rdrGuildSelector.h"
#include "smartfox/cQuorvansExceptionDecoder.h"
#include "smartfox/clients/cZonePlayerClient.h"
#include "utf8.h"

using namespace guild;
using enum cServerErrors::eError;
using enum eCurrencyType;

cmpGuildOutTab::cmpGuildOutTab() : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)) { Refresh(); }

// ---- what is there

void cmpGuildOutTab::Refresh() {
    setInput(false);
    zone().SendGetGuildList().Then(Bind([this](const cZoneGuildClient::cGuilds& guilds) {
        mGuilds = guilds;
        GetSelfStats();
    }));
}

void cmpGuildOutTab::GetSelfStats() {
    players().SendGetSelfStats().Then(Bind([this](const cPlayerSelfStats& stats) {
        setInput(true);
        mSelfStats = std::make_shared<cPlayerSelfStats>(stats);
        CreateCreateGuildPanel();
        CreateJoinGuildPanel();
        CreateJoinGuildStatusPanel();
    }));
}

static cQuorvansKivoFactory& begin(cPanel& panel, cKivoContainer& page, int place, const char* title) {
    if (!panel.HasBoard()) panel = cPanel(createBoard(page, place, L(title)));
    return panel.Clear();
}

// ---- founding one

void cmpGuildOutTab::CreateCreateGuildPanel() {
    constexpr double PICTURE_X = 35, PICTURE_Y = 46, FRAME_HEIGHT = .41, PRICES = 392, PRICE_SCALE = .94, PRICE_X = 16, PRICE_STEP = 147;
    const std::string name = mName ? mName->Text() : "";
    auto& factory = begin(mCreate, *this, 0, "guild_out_create_a_guild_text");
    mCreate.Heading(16, "guild_out_become_a_king_text");
    factory.CreateImage(Scale(PICTURE_X), Scale(PICTURE_Y), "create_image", {}, {.filters = {{Look::DropShadow}}});
    mCreate.Paragraph({26, 232, 268, 64}, 18, L("guild_out_group_up_text"), ui::TextStyle::Justify);
    mPrompt = mCreate.Text({26, 302, 268, 24}, Look::LabelStyleDarkBrownKelmScot, 19, L("guild_out_create_now_text"));
    factory.CreateImage(Scale(22), Scale(330), "guild_dialog_frame")->scaleY = FRAME_HEIGHT;
    const auto& config = *cGlobals::DeploymentConfig;
    mName = factory.AddComponent(Scale(34), Scale(337), ui::New<cKivoTextInput>("Komika", Scale(22), Look::COLOR_BLACK, cKivoTextInputOptions{
        .defaultText = L("guild_out_enter_guild_name_text"), .maxChars = config.GuildNameMaxLength,
        .onChange = [this](const std::string& typed) { GuildNameInputChangedCB(typed); }, .restrict = portal().GuildNameRestrictString(), .width = Scale(214)}), {.name = "guild_name"});
    mNameStatus = factory.CreateImage(Scale(260), Scale(335), "check", {}, {.visible = false});
    const auto price = [&](int place, const char* picture, eCurrencyType currency, int amount, const char* label, std::function<void()> clicked) {
        const auto button = factory.CreateQuorvansPurchaseButton(picture, [clicked = std::move(clicked)](cComponentData&) { clicked(); }, currency, amount,
            {.bitmapDataScale = Scale(PRICE_SCALE)}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .name = label});
        button->x = Scale(PRICE_X + place * PRICE_STEP), button->y = Scale(PRICES);
        return button;
    };
    mCoinButton = price(0, Look::BUTTON_SIZE_70_150_GREEN, CURRENCY_ONE, game().GuildCreationCostCoins, "pay_coins", [this] { ValidateGuildName(false); });
    mGemButton = price(1, Look::BUTTON_SIZE_70_150_PURPLE, CURRENCY_TWO, game().GuildCreationCostGems, "pay_gems", [this] { ConfirmGemsCB(); });
    if (!name.empty()) mName->SetText(name);
    GuildNameInputChangedCB(name);
}

void cmpGuildOutTab::ShowHint(const char* key) {
    discard(mHint);
    mPrompt->visible = !key;
    if (!key) return;
    auto& factory = mCreate.Add();
    mHint = factory.AddComponent(Scale(26), Scale(278), ui::New<cKivoContainer>(Scale(268), Scale(50)));
    mHint->AddChildComponent(ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAsset("ability_tooltip")))->Resize(Scale(268), Scale(50));
    mHint->AddChildComponent(factory.CreateLabelIn({Scale(6), Scale(4), Scale(256), Scale(40)}, {"Komika", Look::COLOR_RED, {}}, Scale(21),
                                                   {.text = L(key), .textAlign = ui::TextStyle::Centre}));
}

void cmpGuildOutTab::GuildNameInputChangedCB(const std::string& name) {
    const int length = int(name.size());                // only plain letters can be typed
    const bool isLongEnough = length >= cGlobals::DeploymentConfig->GuildNameMinLength;
    mNameStatus->visible = false;
    ShowHint(length > 0 && !isLongEnough ? "guild_out_name_too_short" : nullptr);
    mCoinButton->SetEnabled(isLongEnough && player().CurrencyOne() >= game().GuildCreationCostCoins);
    mGemButton->SetEnabled(isLongEnough);
}

void cmpGuildOutTab::ConfirmGemsCB() {
    const int price = game().GuildCreationCostGems;
    const auto pay = Bind([this] { ValidateGuildName(true); });         // the page may go while the player thinks
    showMessage({.TitleText = L("create_guild_popup_title"), .MessageText = L("create_guild_popup_message"), .IconName = "popup_icon_save_deck", .CloseButton = true,
                 .Buttons = {cSmallMessagePopupCurrencyButtonData{CURRENCY_TWO, price, [price, pay] {
                     popups().CloseGenericKivoComponentPopup();
                     if (player().CurrencyTwo() >= price) pay();
                     else popups().ShowNotEnoughGemsPopup();
                 }}}});
}

void cmpGuildOutTab::ShowNameStatus(bool isGood) {
    constexpr double SIZE = 34;
    mNameStatus->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAsset(isGood ? "check" : "close"));
    mNameStatus->Resize(Scale(SIZE), Scale(SIZE));
    ShowHint(isGood ? nullptr : "guild_out_invalid_guild_name_tooltip");
    mNameStatus->visible = true;
}

void cmpGuildOutTab::ValidateGuildName(bool useGems) {
    setInput(false);
    portal().ValidateInputText(mName->Text(), Bind([this, useGems](bool isAcceptable) {
        if (!isAcceptable) {
            setInput(true);
            return ShowNameStatus(false);
        }
        zone().SendCreateGuild(mName->Text(), useGems).Then(Bind([this](int, const cJson& currencies) { GuildCreated(currencies); }), Bind([this](int errorId) {
            setInput(true);
            if (errorId == ERROR_PLAYER_ALREADY_IN_GUILD || errorId == ERROR_CREATOR_ALREADY_IN_GUILD) return true;     // somebody has just let him in
            if (errorId != ERROR_NAME_IN_USE && errorId != ERROR_GUILD_NAME_BAD) return false;
            ShowNameStatus(false);
            return true;
        }));
    }));
}

void cmpGuildOutTab::GuildCreated(const cJson& currencies) {
    cKivoSounds::Play(cQuorvansSounds::STORE_PURCHASE);
    player().UpdateCurrencyData(currencies);
    ShowNameStatus(true);
    room().OnRoomVariablesUpdatedCB = Bind([](const cSfsRoom&) {
        room().OnRoomVariablesUpdatedCB = nullptr;
        setInput(true);
        showMainPage();
    });
    ShowGuildFounded();
    zone().SendJoinGuild();
}

// Where he has friends, he can tell them, and ask them to join.
void cmpGuildOutTab::ShowGuildFounded() {
    if (!cmpSocialCheckBoxPostToWall::IsOffered()) return;
    cSocialUnlockPopupData news = socialNews("create_guild", "guild_points", {{"[guildName]", mName->Text()}});
    news.ClosedCB = [] { if (portal().CanInviteFriends()) portal().ShowInviteFriendsPopup(false); };
    popups().ShowGenericKivoComponentPopup(ui::New<cmpSocialUnlockPopup>(std::move(news)));
}

// ---- finding one

void cmpGuildOutTab::CreateJoinGuildPanel() {
    constexpr std::size_t MOST = 6;
    constexpr double FIRST = 44, STEP = 62;
    auto& factory = begin(mJoin, *this, 1, "guild_out_join_a_guild_text");
    mJoin.Heading(14, "guild_out_apply_to_a_guild_text");
    std::size_t shown = 0;
    for (const cGuildInfo& each : mGuilds) {
        if (shown == MOST) break;
        if (std::ranges::count(mSelfStats->GuildApplications, each.GuildId, &cGuildInfo::GuildId)) continue;
        mJoin.Page(ui::New<rdrGuildSelector>(cRendererArgs{.Data = std::make_shared<rGuildSelectorData>(each, [this](int id) { ApplyToGuildClickedCB(id); }, "check",
            [this](int id) { ShowGuildProfileCB(id); }, mSelfStats)}), 26, FIRST + double(shown++) * STEP);
    }
    factory.CreateImage(Scale(26), Scale(428), "search_frame")->Resize(Scale(160), Scale(44));
    mSearch = factory.AddComponent(Scale(38), Scale(436), ui::New<cKivoTextInput>("Komika", Scale(20), Look::COLOR_BLACK, cKivoTextInputOptions{
        .defaultText = L("deck_manager_search_box"), .maxChars = 32, .onChange = [this](const std::string& term) {
            constexpr std::size_t SHORTEST = 3;
            mSearchButton->SetEnabled(ui::CountCharacters(term) >= SHORTEST);
        }, .restrict = std::nullopt, .width = Scale(138)}), {.name = "guild_search"});
    mSearchButton = mJoin.Button(190, 428, Look::BUTTON_SIZE_44_110, "guild_out_search_button", 20, [this] { SearchGuildsClickedCB(); });
    mSearchButton->SetEnabled(false);
}

void cmpGuildOutTab::SearchGuildsClickedCB() {
    setInput(false);
    zone().SendSearchGuilds(mSearch->Text()).Then(Bind([this](const cZoneGuildClient::cGuilds& guilds) {
        setInput(true);
        mGuilds = guilds;
        CreateJoinGuildPanel();
    }));
}

void cmpGuildOutTab::ApplyToGuildClickedCB(int guildId) {
    setInput(false);
    zone().SendApplyToGuild(guildId).Then(Bind([this](int) {
        setInput(true);
        Refresh();
    }), Bind([this](int errorId) {
        setInput(true);
        return errorId == ERROR_PLAYER_ALREADY_IN_GUILD || showApplicationRefused(errorId, Bind([this] { Refresh(); }));
    }));
}

void cmpGuildOutTab::ShowGuildProfileCB(int guildId) {
    askForGuild(*this, guildId, Bind([this] { GetSelfStats(); }));
}

// ---- the player's applications

void cmpGuildOutTab::CreateJoinGuildStatusPanel() {
    constexpr std::size_t SLOTS = 3;
    constexpr double FIRST = 92, STEP = 64;
    begin(mStatus, *this, 2, "guild_out_status_text");
    mStatus.Heading(14, "guild_out_pending_applications_text");
    mStatus.Paragraph({26, 42, 268, 44}, 18, L("guild_out_you_can_cancel_text"), ui::TextStyle::Centre);
    const auto& applications = mSelfStats->GuildApplications;
    for (std::size_t i = 0; i < SLOTS; ++i)
        mStatus.Page(ui::New<rdrPendingGuildApplication>(cRendererArgs{.Data = std::make_shared<rPendingGuildApplicationData>(
            i < applications.size() ? std::optional(applications[i]) : std::nullopt, [this](int id) { CancelGuildApplicationCB(id); },
            [this](int id) { ShowGuildProfileCB(id); })}), 26, FIRST + double(i) * STEP);
    mStatus.Break(290);
    mStatus.Heading(308, "guild_out_recruit_pool_text");
    mStatus.Paragraph({26, 336, 268, 44}, 18, L("guild_out_your_profile_will_be_viewable_text"), ui::TextStyle::Centre);
    mStatus.Button(85, 390, Look::BUTTON_SIZE_70_150, mSelfStats->IsInRecruitList ? "guild_out_leave_pool_button" : "guild_out_join_pool_button", 24, [this] {
        zone().SendSetGuildRecruitListStatus(!mSelfStats->IsInRecruitList);
        Refresh();
    });
}

void cmpGuildOutTab::CancelGuildApplicationCB(int guildId) {
    setInput(false);
    zone().SendCancelApplicationToGuild(guildId).Then(Bind([this] {
        setInput(true);
        Refresh();
    }));
}

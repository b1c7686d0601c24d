#include "cmpGuildAdminTab.h"
#include "frame/shortcuts.h"
#include "RichText.h"
#include "cPlayerDataMgr.h"
#include "cmpConfirmLeaveGuildPopup.h"
#include "frame/cNotificationMgr.h"
#include "popups/playerProfile.h"
#include "popups/rdrPlayer.h"
#include "smartfox/cQuorvansExceptionDecoder.h"

using namespace guild;
using enum cServerErrors::eError;
using Align = ui::TextStyle::Align;

cmpGuildAdminTab::cmpGuildAdminTab(std::function<void()> roomVarsUpdatedCB)
    : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)), mRoomVarsUpdatedCB(std::move(roomVarsUpdatedCB)), mGuild(room().Guild) {
    room().OnRoomVariablesUpdatedCB = Bind([this](const cSfsRoom&) {
        RoomVariablesUpdated();
        mRoomVarsUpdatedCB();
    });
    zone().SendGetGuildStats(mGuild->GuildId).Then(Bind([this](int, const cGuildStats& stats) {
        if (stats.RecruitParams.is_array()) mRecruitParams = stats.RecruitParams;
        mSettings = cPanel(createBoard(*this, 0, L("guild_admin_settings_text")));
        mApplicants = cPanel(createBoard(*this, 1, L("guild_admin_applicants_text")));
        mLeave = cPanel(createBoard(*this, 2, L("guild_admin_leave_text")));
        mShownState = State();
        CreateSettingsPanel();
        ShowApplicants();
        CreateLeavePanel();
    }));
}

cmpGuildAdminTab::cState cmpGuildAdminTab::State() const { return {mGuild->RecruitModeEnabled, mGuild->Members.size() == 1, mGuild->SelfPlayerSlot().GuildStatus}; }

void cmpGuildAdminTab::RoomVariablesUpdated() {
    if (!mShownState) return;
    if (!mShowRecruitPool && mGuild->MailboxMessages && int(mGuild->MailboxMessages->size()) != mGuild->MailboxMessageCount) ShowApplicants(false);
    if (*mShownState == State()) return;
    const bool hasNewRank = mShownState->Status != State().Status;
    mShownState = State();
    CreateSettingsPanel();
    CreateLeavePanel();
    if (hasNewRank || !mShowRecruitPool) CreateApplicantsPanel(mShowRecruitPool);
}

// ---- whom the guild looks for

void cmpGuildAdminTab::CreateSettingsPanel() {
    const bool isKing = mShownState->Status == STATUS_KING;
    auto& factory = mSettings.Clear();
    mSettings.Text({22, 18, 220, 36}, Look::LabelStyleDarkBrownKelmScot, 22, L("guild_admin_recruiting_text"));
    const auto box = factory.CreateRectangle(Scale(258), Scale(16), Scale(40), Scale(40), {.ellipseHeight = 10, .ellipseWidth = 10, .fillColor = 0xFFF8E4,
        .outlineColor = Look::COLOR_DARK_BROWN}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .name = "recruit_mode"});
    if (mGuild->RecruitModeEnabled) {
        const auto check = factory.CreateImage(Scale(260), Scale(18), "check", {}, {.mouseEnabled = false});
        if (!isKing) check->filters = {Look::ColorFilterDesaturated};
    }
    if (isKing) {
        box->SetIsButton(true);
        box->AllowMouseOverVisualChanges = false;
        box->SetCustomClickCB([this](cComponentData&) { CheckBoxClicked(); });
    }
    mSettings.Paragraph({22, 60, 276, 44}, 19, L(mGuild->RecruitModeEnabled ? "guild_admin_recruit_on_text" : "guild_admin_recruit_off_text"));
    mSettings.Break(110);
    if (isKing) {
        mSettings.Text({22, 130, 180, 28}, Look::LabelStyleDarkBrownKelmScot, 22, L("guild_admin_clear_message_board_text"));
        mSettings.Paragraph({22, 160, 170, 44}, 18, L("guild_admin_clear_message_board_body"));
        const auto clear = mSettings.Button(192, 148, Look::BUTTON_SIZE_44_110_RED, "guild_admin_clear_button", 20, nullptr);
        clear->SetCustomClickCB([clear = clear.get()](cComponentData&) {
            room().SendClearMessageBoard();
            clear->SetEnabled(false);
        });
        mSettings.Break(214);
    }
    const double filtersY = isKing ? 234 : 130;
    mSettings.Text({22, filtersY, 276, 28}, Look::LabelStyleDarkBrownKelmScot, 22, L("guild_admin_recruiting_filters_text"));
    mPreview = factory.CreateLabel(Scale(22), Scale(filtersY + 32), "Komika", Scale(19), {.fontColor = Look::COLOR_BLACK, .maxTextWidth = int(Scale(276)), .verticalSpacing = -3});
    CreateFilters();
    UpdateFilterText();
}

void cmpGuildAdminTab::CheckBoxClicked() {
    room().SendSetRecruitMode(!mGuild->RecruitModeEnabled).Then(Bind([this](bool) {
        CreateSettingsPanel();
        if (mShowRecruitPool) CreateApplicantsPanel(true);
        else ShowApplicants();
    }));
}

struct cFilterOption { std::string Value, ListText, ButtonText; };      // on the button once it has been chosen

static std::vector<cFilterOption> optionsOf(std::size_t which) {
    std::vector<cFilterOption> options{{"", L("guild_admin_filter_any_text"), ""}};
    if (which == FILTER_RATING) {
        constexpr int LEAST = 1300, MOST = 2500, STEP = 200;
        for (int rating = LEAST; rating <= MOST; rating += STEP) options.push_back({std::to_string(rating), std::to_string(rating) + "+", std::to_string(rating) + "+"});
    } else if (which == FILTER_STARS) {
        for (const auto& [value, text] : {std::pair{"210", "210+"}, {"175", "175-209"}, {"100", "100-174"}, {"35", "35-99"}, {"5", "5-34"}}) options.push_back({value, text, text});
    } else {
        for (const auto& [value, name] : {std::pair{"3", "hardcore"}, {"2", "frequent"}, {"1", "casual"}}) {
            const std::string key = "guild_activity_filter_" + std::string(name);
            options.push_back({value, L(key + "_text"), L(key + "_selected_text")});
        }
    }
    return options;
}

static std::string filterTitle(std::size_t which) {
    constexpr std::array<const char*, NUM_FILTERS> TITLES{"guild_admin_rank_filter_text", "guild_admin_stars_filter_text", "guild_admin_activity_filter_text"};
    return L(TITLES[which]);
}

void cmpGuildAdminTab::CreateFilters() {
    constexpr double FIRST = 12, STEP = 99.5, Y = 418, SCALE = .88;
    for (std::size_t which = 0; which < NUM_FILTERS; ++which) {
        const auto options = optionsOf(which);
        auto rows = std::make_shared<std::vector<cKivoRow>>();
        for (const cFilterOption& option : options) rows->push_back(std::make_shared<rDropDownItemData>(option.Value, option.ListText, rows->empty()));
        const auto menu = mFilters[which] = ui::New<cDropDownMenu>(filterTitle(which), rows, cDropDownOptions{.buttonImage = Look::BUTTON_SIZE_44_110,
            .changeCB = [this, which, options](cComponentData& data) {
                const cFilterOption& chosen = options.at(std::size_t(data.GridIndex));
                FilterChanged(which, chosen.Value, chosen.ButtonText);
            }, .fontSize = Scale(20), .selectedButtonImage = Look::BUTTON_SIZE_44_110_GREEN});
        mSettings.Page(menu, FIRST + double(which) * STEP, Y);
        menu->scaleX = menu->scaleY = SCALE;
        menu->name = "filter_" + std::to_string(which);
        const std::string value = std::to_string(filterValue(mRecruitParams, which));
        const auto known = std::ranges::find(options, value, &cFilterOption::Value);
        if (known != options.end()) menu->SetLabelText(which == FILTER_RATING ? value : known->ButtonText, true);
        menu->SetEnabled(mShownState->Status == STATUS_KING);
    }
}

// All filters go out with each choice. Those that nobody has touched go back as they came.
void cmpGuildAdminTab::FilterChanged(std::size_t which, const std::string& value, const std::string& text) {
    mFilters[which]->SetLabelText(value.empty() ? filterTitle(which) : text, !value.empty());
    while (mRecruitParams.size() <= which) mRecruitParams.push_back(nullptr);
    mRecruitParams[which] = value.empty() ? cJson() : cJson(value);
    UpdateFilterText();
    room().SendSetRecruitParams(mRecruitParams);
}

void cmpGuildAdminTab::UpdateFilterText() {
    cJson shown = cJson::array();                       // those that the menus know
    bool isAnySet = false;
    for (std::size_t which = 0; which < NUM_FILTERS; ++which) {
        const std::string value = std::to_string(filterValue(mRecruitParams, which));
        const auto options = optionsOf(which);
        const bool isKnown = std::ranges::find(options, value, &cFilterOption::Value) != options.end();
        shown.push_back(isKnown ? cJson(value) : cJson());
        isAnySet = isAnySet || isKnown;
    }
    mPreview->SetHtmlText(!isAnySet ? L("guild_admin_select_some_filters_text") : "<font face='KelmScot'>" + L("guild_admin_preview_text") + "</font> " +
        withFilters(replaceFirst(L("guild_admin_filter_text"), "[GuildName]", ui::EscapeHtml(mGuild->GuildName)), shown));
}

// ---- who could join

void cmpGuildAdminTab::ShowApplicants(bool waits) {
    if (waits) setInput(false);
    room().SendGuildGetGuildMailbox().Then(Bind([this, waits] {
        if (waits) setInput(true);
        else if (mShowRecruitPool) return;
        mApplicantsData.clear();
        for (const cGuildMailMessage& each : *mGuild->MailboxMessages)
            if (each.MessageType == cGuildMailMessage::MESSAGE_GUILD_APPLICATION) mApplicantsData.push_back({each.MessageParams.at(1).GetPlayerValue(), each.MessageId});
        CreateApplicantsPanel(false);
        mRoomVarsUpdatedCB();
    }));
}

void cmpGuildAdminTab::RecruitPoolButtonClicked() {
    if (mShowRecruitPool) return;
    setInput(false);
    zone().GetPlayerRecruitList().Then(Bind([this](const std::vector<cServerPlayerInfo>& players) {
        setInput(true);
        mApplicantsData.clear();
        for (const cServerPlayerInfo& each : players) {
            const auto isHe = [&each](const cGuildPlayerSlot& slot) { return slot.PlayerInfo.PlayerId == each.PlayerId; };
            if (std::ranges::none_of(mGuild->Invites, isHe)) mApplicantsData.push_back({each, -1});
        }
        CreateApplicantsPanel(true);
    }));
}

void cmpGuildAdminTab::CreateApplicantsPanel(bool showRecruitPool) {
    constexpr double ROW = 63, WIDTH = 268, HEIGHT = 373;
    mShowRecruitPool = showRecruitPool;
    mApplicants.Clear();
    mApplicants.Heading(12, "guild_admin_recruit_members_text");
    const char* const nobody = showRecruitPool ? "guild_admin_empty_recruit_pool_text" : mGuild->RecruitModeEnabled ? "guild_admin_no_applicants_text" : "guild_admin_recruiting_is_off_text";
    if (mApplicantsData.empty() || (!showRecruitPool && !mGuild->RecruitModeEnabled))
        mApplicants.Paragraph({26, 180, 268, 60}, 20, L(nobody), Align::Centre);
    else {
        const bool mayAccept = mShownState->Status <= STATUS_DUKE;
        const auto list = ui::New<cKivoContainer>(Scale(WIDTH), Scale(ROW * double(mApplicantsData.size())));
        double y = 0;
        for (const cApplicant& each : mApplicantsData) {
            const auto row = list->AddChildComponent(ui::New<rdrPlayer>(cRendererArgs{.Data = std::make_shared<rPlayerData>(each.Player,
                [id = each.Player.PlayerId](rdrPlayer&) { showPlayerProfile(id); }, mayAccept ? "check" : "", [this, each](cComponentData&) { Accept(each); })}));
            row->name = each.Player.PlayerName;
            if (auto* action = row->Find("action")) action->name = each.Player.PlayerName + "_button";
            row->y = Scale(y);
            y += ROW;
        }
        mApplicants.Scroll({10, 42, WIDTH, HEIGHT}, list);
    }
    const auto applications = mApplicants.Button(12, 426, Look::BUTTON_SIZE_44_146, "guild_admin_applicants_button", 20, [this] {
        if (mShowRecruitPool) ShowApplicants();
    });
    const auto pool = mApplicants.Button(162, 426, Look::BUTTON_SIZE_44_146, "guild_admin_recruit_pool_button", 20, [this] { RecruitPoolButtonClicked(); });
    const auto& chosen = showRecruitPool ? pool : applications;
    chosen->filters = {Look::ColorFilterHighlighted, Look::DropShadow};
    dynamic_cast<cKivoLabel&>(*chosen->Find("label")).SetFilters({cKivoConstants::GetTextOutlineFilter(Look::COLOR_BLACK, 3)});         // it is white on white there
}

void cmpGuildAdminTab::Accept(const cApplicant& applicant) {
    const std::string name = applicant.Player.PlayerName;
    const int message = applicant.MessageId;
    const bool isApplication = message != -1;
    setInput(false);
    const auto question = isApplication ? room().SendGuildAcceptMailboxMessage(message, true) : zone().SendInvitePlayer(applicant.Player.PlayerId);
    question.Then(Bind([this, name, isApplication] {
        setInput(true);
        const std::string key = isApplication ? "guild_admin_new_member_popup_" : "guild_admin_player_invited_popup_";
        showText(L(key + "title"), replaceFirst(L(key + "text"), "[PlayerName]", name), RULES_ICON, isApplication ? OKAY : "guild_admin_player_invited_popup_okay_button");
        if (isApplication) ShowApplicants();
    }), Bind([this, message](int errorId) { return AcceptRefused(errorId, message); }));
}

bool cmpGuildAdminTab::AcceptRefused(int errorId, int messageId) {
    const bool isApplication = messageId != -1;
    mRoomVarsUpdatedCB();
    if (errorId == ERROR_INSUFFICIENT_STATUS) {         // he has just got another rank
        setInput(true);
        CreateApplicantsPanel(mShowRecruitPool);
        return true;
    }
    const std::string gone = "guild_application_cancelled_popup_", offered = "guild_invitation_offered_error_popup_", full = "guild_accept_application_error_no_room_";
    const char *const error = "popup_icon_error", *const offeredOkay = "guild_invitation_offered_error_popup_okay";
    bool rejects = true;
    if (errorId == ERROR_APPLICATION_CANCELLED) showText(L(gone + "title"), L(gone + "player_cancelled_text"), RULES_ICON, OKAY);
    else if (errorId == ERROR_ALREADY_IN_GUILD || errorId == ERROR_PLAYER_ALREADY_IN_THIS_GUILD) showText(L(gone + "title"), L(gone + "already_in_guild_text"), RULES_ICON, OKAY);
    else if (errorId == ERROR_TOO_MANY_MEMBERS) showText(L(full + "title"), L(full + "text"), error, "guild_accept_application_error_no_room_okay_button");
    else {
        rejects = false;
        if (errorId == ERROR_NO_OPEN_GUILD_SLOTS) showText(L(offered + "title"), L(offered + "no_open_slots"), error, offeredOkay);
        else if (errorId == ERROR_PLAYER_ALREADY_INVITED_TO_THIS_GUILD) showText(L(offered + "title"), L(offered + "already_invited"), error, offeredOkay);
        else return false;
    }
    if (isApplication && rejects) Reject(messageId);
    else setInput(true);
    return true;
}

void cmpGuildAdminTab::Reject(int messageId) {
    room().SendGuildAcceptMailboxMessage(messageId, false).Then(Bind([this] {
        setInput(true);
        ShowApplicants();
    }));
}

// ---- the way out

void cmpGuildAdminTab::CreateLeavePanel() {
    const bool isKing = mShownState->Status == STATUS_KING, mustStay = isKing && !mShownState->IsAlone;
    auto& factory = mLeave.Clear();
    mLeave.Text({16, 16, 288, 30}, Look::LabelStyleDarkBrownKelmScot, 22, L("guild_admin_desert_guild_text"), Align::Centre);
    factory.CreateImage(Scale(91), Scale(58), "popup_icon_quit_battle");
    const auto text = mLeave.Paragraph({30, 208, 260, 70}, 21, L(!isKing ? "guild_admin_member_leave_text" : mustStay ? "guild_admin_king_leave_text" : "guild_admin_disband_text"), Align::Centre);
    if (mustStay) text->SetColour(Look::COLOR_RED);
    mLeave.Button(105, 292, Look::BUTTON_SIZE_44_110_RED, "guild_admin_member_leave_button", 20, [] {
        popups().ShowGenericKivoComponentPopup(ui::New<cmpConfirmLeaveGuildPopup>(LeaveGuild));
    })->SetEnabled(!mustStay);
}

// It outlives the page: the answer may come when the player looks at another one.
void cmpGuildAdminTab::LeaveGuild() {
    setInput(false);
    const auto finish = [standing = std::function<void()>(zone().OnGuildLeftEvent)] {
        setInput(true);
        zone().OnGuildLeftEvent = standing;
    };
    const auto left = [finish] {
        finish();
        player().UnsetGuildWarDecks();
        showMainPage();
        if (cGlobals::NotificationMgr) cGlobals::NotificationMgr->CancelGuildWarsEndingSoonNotification();
    };
    // That he has left is no news to him. Whoever has just been removed hears nothing else: nobody answers him any more.
    zone().OnGuildLeftEvent = [left] {
        room().Guild = std::make_shared<cGuild>();
        left();
    };
    room().SendLeaveGuild().Then(left, [finish](int errorId) {
        finish();
        if (errorId != ERROR_CANNOT_DISBAND_TIERED_GUILD && errorId != ERROR_CREATOR_CAN_NOT_LEAVE_GUILD) return false;
        showText(L("guild_cannot_disband_popup_title"), L(errorId == ERROR_CREATOR_CAN_NOT_LEAVE_GUILD ? "guild_admin_king_leave_text" : "guild_cannot_disband_popup_text"),
                 "popup_icon_quit_battle", "okay");
        return true;
    });
}

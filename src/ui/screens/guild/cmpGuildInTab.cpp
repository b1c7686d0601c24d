#include "cmpGuildInTab.h"
#include "frame/shortcuts.h"
#include "RichText.h"
#include "Stage.h"
#include "cDefDataMgr.h"
#include "cPlayerIconDef.h"
#include "cUtils.h"
#include "guildNews.h"
#include "popups/playerProfile.h"
#include "portal/cPortalMgr.h"
#include "rdrGuildSelector.h"

using namespace guild;
using Align = ui::TextStyle::Align;

cmpGuildInTab::cmpGuildInTab(std::function<void()> roomVarsUpdatedCB)
    : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)), mRoomVarsUpdatedCB(std::move(roomVarsUpdatedCB)), mGuild(room().Guild) {
    zone().SendGetGuildSeasonStats(mGuild->GuildId).Then(Bind([this](const cGuildSeasonStats& current, const cGuildSeasonStats*) {
        mSeasonStats = current;
        CreateBoards();
        RoomVariablesUpdated();
        timer().Every(this, 60, [this] { RoomVariablesUpdated(); });        // how long ago things have happened
        room().OnRoomVariablesUpdatedCB = Bind([this](const cSfsRoom&) {
            RoomVariablesUpdated();
            mRoomVarsUpdatedCB();
        });
    }));
}

// One portal does not let its players write to each other: there the guild's figures stand alone, and a picture above the empty board.
void cmpGuildInTab::CreateBoards() {
    constexpr double KING = 180, ART_X = 10, ART_Y = -50;
    const bool isSilent = cPortalMgr::GetInstance().PortalType() == "zevu";
    const auto information = createBoard(*this, 0, L("guild_in_information_text")), board = createBoard(*this, 1, isSilent ? "" : L("guild_in_message_board"));
    const auto figures = information->AddChildComponent(ui::New<cKivoContainer>(information->Width(), information->Height()));
    mInformation = cPanel(figures);
    mNews = cPanel(createBoard(*this, 2, L("guild_in_news_text")));
    if (isSilent) {
        figures->y = -Scale(KING);
        factoryOn(*board).CreateImage(Scale(ART_X), Scale(ART_Y), "guild_message_art");
        return;
    }
    mKing = cPanel(information);
    mPostRow = cPanel(board), mMessages = cPanel(board);
    CreatePostRow();
}

void cmpGuildInTab::RoomVariablesUpdated() {
    if (mKing.HasBoard()) {
        CreateKingsMessage();
        CreateMessages();
    }
    CreateInformationPanel();
    CreateNewsPanel();
}

// ---- the guild

static const cGuildPlayerSlot* leaderOf(const cGuild& guild) {
    const auto king = std::ranges::find(guild.Members, int(STATUS_KING), &cGuildPlayerSlot::GuildStatus);
    return king == guild.Members.end() ? nullptr : &*king;
}

// What the leader has typed stays where it is, whatever else changes.
void cmpGuildInTab::CreateKingsMessage() {
    constexpr double PICTURE = .4, SHOWN = 90, FRAME_X = 22, FRAME_Y = 20;
    const cGuildPlayerSlot* king = leaderOf(*mGuild);
    const std::string message = mGuild->GuildMessage.empty() ? L("guild_in_default_kings_message_text") : mGuild->GuildMessage;
    const std::string shown = king ? std::to_string(king->PlayerInfo.PlayerId) + "," + std::to_string(king->PlayerInfo.ProfilePicId) + "," + message : message;
    if (shown == mShownMessage || IsTypingMessage()) return;
    mShownMessage = shown;
    mMessageInput = nullptr;
    auto& factory = mKing.Clear();
    if (king) {
        const auto picture = factory.CreateImageButton(Scale(FRAME_X + 4), Scale(FRAME_Y), game().GetPlayerIconDef(king->PlayerInfo.ProfilePicId)->ImageName,
            {.bitmapDataScale = Scale(PICTURE), .clickCB = [id = king->PlayerInfo.PlayerId](cComponentData&) { showPlayerProfile(id); }},
            {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .name = "king"});
    }
    factory.CreateImage(Scale(FRAME_X), Scale(FRAME_Y - 4), "player_frame_profile", {.bitmapDataScale = Scale(PICTURE)}, {.mouseEnabled = false});
    factory.CreateLabelIn({Scale(86), Scale(20), Scale(166), Scale(48)}, Look::LabelStyleDarkBrownKelmScot, Scale(20),
                          {.maxTextWidth = int(Scale(166)), .text = L("guild_in_kings_message_text"), .verticalSpacing = -3});
    factory.CreateImage(Scale(22), Scale(78), "guild_dialog_frame");
    const auto window = factory.AddComponent(Scale(34), Scale(86), ui::New<cKivoContainer>(Scale(252), Scale(SHOWN)));
    window->clip = ui::Rect{0, 0, Scale(252), Scale(SHOWN)};
    if (!king || king->PlayerInfo.PlayerId != cGlobals::AuthPlayerId) {
        window->AddChildComponent(factory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(20), {.maxTextWidth = int(Scale(252)), .text = message, .verticalSpacing = -3}));
        return;
    }
    const auto save = mKing.Button(254, 22, Look::BUTTON_SIZE_44_44, "guild_in_save_button", 15, [this] { room().SendGuildSetGuildMessage(mMessageInput->Text()); });
    save->SetEnabled(false);
    mMessageInput = window->AddChildComponent(ui::New<cKivoTextInput>("Komika", Scale(20), Look::COLOR_BLACK, cKivoTextInputOptions{
        .defaultText = message, .height = Scale(SHOWN), .maxChars = 102, .multiline = true,
        .onChange = [save = save.get()](const std::string& text) { save->SetEnabled(!text.empty()); }, .restrict = std::nullopt, .width = Scale(252)}));
    mMessageInput->name = "guild_message";
    mMessageInput->GetTextField()->Listen(ui::On::FocusIn, this, [this](ui::Event&) {
        mMessageInput->SetDefaultText(L("guild_in_enter_a_message_text"));
        mShownMessage.clear();                          // it comes back with the next news from the room
    });
}

bool cmpGuildInTab::IsTypingMessage() const {
    if (!mMessageInput) return false;
    const std::string typed = mMessageInput->Text();
    return typed.empty() ? mMessageInput->OnStage() && mMessageInput->OnStage()->Focused() == mMessageInput->GetTextField() : typed != mGuild->GuildMessage;
}

void cmpGuildInTab::CreateInformationPanel() {
    auto& factory = mInformation.Clear();
    mInformation.Heading(194, "guild_in_guild_stats_text");
    const auto figure = [&](double x, const char* icon, double scale, const char* key, int value) {
        const std::string name = "guild_in_guild_" + std::string(key);
        factory.CreateImage(Scale(x), Scale(221), icon, {.bitmapDataScale = Scale(scale)}, {.tooltipText = L(name + "_tooltip")});
        mInformation.Text({x + 55, 222, 74, 22}, Look::LabelStyleBodyKomika, 18, L(name + "_text"));
        mInformation.Text({x + 55, 242, 74, 30}, Look::LabelStyleGoldKelmScot, 24, std::to_string(value));
    };
    figure(36, "featured_goblet", .86, "rank", mGuild->Rank);
    figure(164, "guild_points", .56, "points", mGuild->GuildPoints);

    const cGuildPlayerSlot* king = leaderOf(*mGuild);
    const int tier = tierOf(mGuild->GuildId);
    const cGuildInfo own(cJson::array({mGuild->GuildId, mGuild->GuildName, mGuild->GuildPoints, mGuild->Rank, king ? king->PlayerInfo.ProfilePicId : 0, tier,
                                       mGuild->RecruitModeEnabled && int(mGuild->Members.size()) < cConstants::MAX_GUILD_MEMBERS, 0}));
    mInformation.Page(ui::New<rdrGuildSelector>(cRendererArgs{.Data = std::make_shared<rGuildSelectorData>(own, nullptr, "")}), 26, 282);
    mInformation.Text({16, 350, 288, 24}, Look::LabelStyleBodyKomika, 20, replaceFirst(replaceFirst(L("guild_in_members_text"), "[Members]", std::to_string(mGuild->Members.size())),
        "[MaxMembers]", std::to_string(cConstants::MAX_GUILD_MEMBERS)), Align::Centre);
    mInformation.Break(378);
    const auto line = [&](double y, const char* key, const std::string& value) {
        mInformation.Text({30, y, 180, 26}, Look::LabelStyleBodyKomika, 20, L(key));
        mInformation.Text({200, y, 90, 26}, Look::LabelStyleDarkBrownKelmScot, 20, value, Align::Right);
    };
    line(398, "guild_in_league_tier_text", tierName(tier));
    line(426, "guild_in_season_standing_text", GetRankString(mSeasonStats->Rank + 1));
}

// ---- the board

void cmpGuildInTab::CreatePostRow() {
    constexpr double WIDE = .85, HIGH = .65;
    auto& factory = mPostRow.Clear();
    const auto frame = factory.CreateImage(Scale(14), Scale(404), "guild_dialog_frame");
    frame->scaleX = WIDE, frame->scaleY = HIGH;
    const auto post = mPostRow.Button(252, 409, Look::BUTTON_SIZE_60_60, "guild_in_message_board_post_button", 20, nullptr);
    post->SetEnabled(false);
    post->SetCustomClickCB([this, post = post.get()](cComponentData&) {
        room().SendPostToMessageBoard(mPostInput->Text());
        mPostInput->ClearText();
        mPostInput->SetText("");                        // and invites again
        post->SetEnabled(false);
    });
    mPostInput = factory.AddComponent(Scale(26), Scale(408), ui::New<cKivoTextInput>("Komika", Scale(20), Look::COLOR_BLACK, cKivoTextInputOptions{
        .defaultText = L("guild_in_enter_a_message_text"), .height = Scale(62), .maxChars = 100, .multiline = true,
        .onChange = [post = post.get()](const std::string& text) { post->SetEnabled(!text.empty()); }, .restrict = std::nullopt, .width = Scale(212)}), {.name = "guild_post"});
}

static void addBreak(cQuorvansKivoFactory& factory, double y, double width) {
    constexpr double WIDTH = 256;
    const auto line = factory.CreateImage(0, y, "page_break");
    line->scaleX = Scale(WIDTH) / line->Width();
    line->x = (width - Scale(WIDTH)) / 2;
}

void cmpGuildInTab::CreateMessages() {
    constexpr double WIDTH = 267, HEIGHT = 380, GAP = 16;
    mMessages.Clear();
    const auto list = ui::New<cKivoContainer>(Scale(WIDTH), 0);
    cQuorvansKivoFactory factory = factoryOn(*list);
    double y = 0;
    for (const cGuildMessageBoardMessage& each : mGuild->MessageBoard) {
        if (y > 0) {
            addBreak(factory, y, Scale(WIDTH));
            y += Scale(GAP);
        }
        const auto text = factory.CreateLabel(0, y, "Komika", Scale(20), {.fontColor = Look::COLOR_BLACK, .htmlText = GetTimeAsAge(each.Time) + " <font face='KelmScot'>" +
            ui::EscapeHtml(each.MessageUsername) + ":</font><br>" + ui::EscapeHtml(each.Message), .maxTextWidth = int(Scale(WIDTH)), .verticalSpacing = -3});
        y += text->TextHeight() + Scale(4);
    }
    if (y < Scale(HEIGHT)) {                            // a short board sits at the bottom
        for (const auto& part : list->Children()) part->y += Scale(HEIGHT) - y;
        y = Scale(HEIGHT);
    }
    list->Resize(Scale(WIDTH), y);
    mMessages.Scroll({12, 14, WIDTH, HEIGHT}, list, true);
}

// ---- the news

void cmpGuildInTab::CreateNewsPanel() {
    constexpr double WIDTH = 262, HEIGHT = 455;
    mNews.Clear();
    const auto list = ui::New<cKivoContainer>(Scale(WIDTH), 0);
    double y = 0;
    for (auto entry = mGuild->EventLog.rbegin(); entry != mGuild->EventLog.rend(); ++entry) {
        if (y > 0) {
            cQuorvansKivoFactory factory = factoryOn(*list);
            addBreak(factory, y, Scale(WIDTH));
            y += Scale(14);
        }
        y = AddNews(*list, *entry, y);
    }
    list->Resize(Scale(WIDTH), y);
    mNews.Scroll({12, 14, WIDTH, HEIGHT}, list);
}

double cmpGuildInTab::AddNews(cKivoContainer& list, const cGuildEventLogEntry& entry, double y) {
    constexpr double TEXT_X = 54, TEXT_Y = 29, TEXT_WIDTH = 206, SMALLEST = 68;
    const cGuildNews news = newsOf(entry, mGuild->GuildId);
    cQuorvansKivoFactory factory = factoryOn(list);
    factory.CreateImage(0, y + Scale(10), news.Icon, {}, {.filters = {{Look::DropShadow}}})->Resize(Scale(50), Scale(50));
    factory.CreateLabelIn({Scale(TEXT_X), y + Scale(4), Scale(130), Scale(26)}, Look::LabelStyleDarkBrownKelmScot, Scale(19), {.text = news.Title});
    factory.CreateLabelIn({Scale(186), y + Scale(4), Scale(74), Scale(26)}, Look::LabelStyleBodyKomika, Scale(16), {.text = GetTimeAsAge(entry.Time), .textAlign = Align::Right});
    const auto label = factory.CreateLabelWithStyle(Scale(TEXT_X), y + Scale(TEXT_Y), Look::LabelStyleBodyKomika, Scale(18),
                                                    {.htmlText = news.Html, .maxTextWidth = int(Scale(TEXT_WIDTH)), .verticalSpacing = -3});
    label->MakeSelectable();
    ui::Text* text = label->GetTextField();
    text->Listen(ui::On::Tap, this, [text](ui::Event& event) {
        if (const std::string link = text->LinkAt(text->FromStage(event.stage)); !link.empty()) openNewsLink(link);
    });
    return y + std::max(Scale(SMALLEST), Scale(TEXT_Y) + label->TextHeight()) + Scale(6);
}

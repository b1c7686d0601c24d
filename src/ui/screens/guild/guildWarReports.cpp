#include "cDefDataMgr.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "cmpGuildWarTab.h"
#include "frame/shortcuts.h"
#include "rdrGuildSelector.h"

using namespace guild;
using Align = ui::TextStyle::Align;

// ---- the board in the middle, and the one to its right, which comes and goes with it

void cmpGuildWarTab::ClearCenterPanel() {
    mReportedWar = nullptr;
    mIsReadingEarlierWar = false;
    mTimeRemaining = nullptr;
    if (mBattleButton) mBattleButton->visible = false;
    discard(mCenterBoard);
    discard(mParticipantsBoard);
}

cPanel& cmpGuildWarTab::CreateCenterPanel(const char* title) {
    ClearCenterPanel();
    mCenterBoard = createBoard(*this, 1, L(title));
    mCenter = cPanel(mCenterBoard);
    mCenter.Clear();
    return mCenter;
}

void cmpGuildWarTab::CreateParticipantsPanel(cWarParticipants participants, const cWarParticipants& others) {
    participants.insert(participants.end(), others.begin(), others.end());
    mParticipantsBoard = createBoard(*this, 2, L("guild_wars_participants_tab_text"));
    mParticipantsBoard->AddChildComponent(ui::New<cmpWarParticipants>(participants, mParticipantsView));
}

static ui::Ref<cKivoLabel> createTimeLabel(cPanel& panel, ui::Rect place, double size) {
    return panel.Add().CreateLabelIn({Scale(place.x), Scale(place.y), Scale(place.w), Scale(place.h)}, Look::LabelStyleDarkBrownKelmScot, Scale(size),
                                     {.text = "XX:XX", .textAlign = Align::Centre}, {.hAlign = eKivoHAlign::CENTER});
}

void cmpGuildWarTab::CreateNoWarSelectedCenterPanel() {
    cPanel& panel = CreateCenterPanel("guild_wars_wage_war_tab_text");
    panel.Text({16, 110, 288, 34}, Look::LabelStyleDarkBrownKelmScot, 26, L("guild_wars_wage_war_getting_started"), Align::Centre);
    panel.Paragraph({30, 154, 260, 110}, 20, L("guild_wars_wage_war_getting_started_text"), Align::Centre);
    panel.Text({16, 298, 288, 26}, Look::LabelStyleBodyKomika, 19, L("guild_wars_war_report_time_remaining"), Align::Centre);
    mTimeRemaining = createTimeLabel(panel, {16, 324, 288, 40}, 32);
}

void cmpGuildWarTab::CreateScores(const cGuildInfo& opponent, int own, int theirs, const std::string& ownLeft, const std::string& theirsLeft) {
    constexpr std::uint32_t AHEAD = 0x01D923, BEHIND = 0xF50A0A;
    mCenter.Break(73);
    mCenter.Page(ui::New<rdrGuildSelector>(cRendererArgs{.Data = std::make_shared<rGuildSelectorData>(opponent, nullptr, "")}), 26, 88);
    mCenter.Text({16, 154, 288, 26}, Look::LabelStyleDarkBrownKelmScot, 22, L("guild_wars_war_report_wins_text"), Align::Centre);
    const auto side = [&](double x, const char* key, int score, std::uint32_t colour, const std::string& left, double leftX) {
        mCenter.Add().CreateImage(Scale(x), Scale(182), "details_frame");
        mCenter.Text({x + 8, 187, 104, 20}, Look::LabelStyleHeaderKomika, 17, L(key), Align::Centre);
        const auto number = mCenter.Text({x + 8, 205, 104, 36}, Look::LabelStyleHeaderKelmScot, 32, std::to_string(score), Align::Centre);
        number->SetColour(colour);
        number->name = key;
        mCenter.Text({leftX, 248, 80, 30}, Look::LabelStyleDarkBrownKelmScot, 24, left, Align::Centre);
    };
    side(28, "guild_wars_war_report_us_text", own, own > theirs ? AHEAD : own < theirs ? BEHIND : Look::COLOR_WHITE, ownLeft, 48);
    side(172, "guild_wars_war_report_them_text", theirs, Look::COLOR_WHITE, theirsLeft, 192);
    mCenter.Text({104, 250, 112, 26}, Look::LabelStyleBodyKomika, 18, L("guild_wars_war_report_battles_remaining_text"), Align::Centre);
}

// ---- a war under way

static int scoreOf(const cWarParticipants& fighters) {
    std::vector<int> wins;
    for (const cWarParticipant& fighter : fighters) wins.push_back(fighter.NumAttackingWins);
    return warScore(std::move(wins), game().GuildScoreWeightingsForPlayers);
}

bool cmpGuildWarTab::CanParticipate(std::int64_t warInitiated) const { return mSelfMemberDetails && mSelfMemberDetails->JoinedTimestamp < warInitiated; }

void cmpGuildWarTab::CreateWarReportCenterPanel() {
    const cWar& war = *server().WarClient.War;
    const bool isInitiator = war.Initiator.GuildId == mGuild->GuildId;
    const cWar::cSide &own = isInitiator ? war.Initiator : war.Opponent, &other = isInitiator ? war.Opponent : war.Initiator;
    const int each = game().GuildWarBattlesPerPlayer;
    const auto battlesLeft = [each](const cWar::cSide& side) { return side.NumPlayers * each - side.NumWins - side.NumLosses; };

    cPanel& panel = CreateCenterPanel("guild_wars_war_report_tab_text");
    mReportedWar = std::make_shared<cGuildWar>(*SelectedWar());
    panel.Text({16, 12, 288, 26}, Look::LabelStyleBodyKomika, 19, L("guild_wars_war_report_time_remaining"), Align::Centre);
    mTimeRemaining = createTimeLabel(panel, {16, 36, 288, 34}, 28);
    const int ours = scoreOf(own.Participants), theirs = scoreOf(other.Participants);
    ShowLead(ours - theirs);
    CreateScores(other.GuildInfo, ours, theirs, std::to_string(battlesLeft(own)), std::to_string(battlesLeft(other)));

    const auto self = std::ranges::find(own.Participants, cGlobals::AuthPlayerId, &cWarParticipant::PlayerId);
    const int fought = self == own.Participants.end() ? 0 : self->NumAttackingWins + self->NumAttackingLosses;
    if (CanParticipate(war.InitiatedTimestamp)) CreateBattleButton(std::min(battlesLeft(own), each - fought));
    else panel.Paragraph({30, 320, 260, 110}, 20, L("guild_wars_war_report_cant_participate_text"), Align::Centre);
    CreateParticipantsPanel(war.Initiator.Participants, war.Opponent.Participants);
    SecondPassedCB();
    if (std::exchange(mReplays, false)) SendStartBattle();
}

// The button outlives the report: a result may come while it is pressed.
void cmpGuildWarTab::CreateBattleButton(int battlesLeft) {
    const std::string key = "guild_wars_war_report_battle_button_";
    if (!mBattleButton) {
        cQuorvansKivoFactory& factory = mCenter.Add();
        mBattleButton = factory.CreateImageButton(Scale(449), Scale(412), "button_battle", {.clickCB = [this](cComponentData&) { BattleButtonClickCB(); }},
            {.filters = {{Look::DropShadow}}, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = key + "text",
             .tooltipText = ReplaceClickText(L(key + "tooltip"))});
        mBattleButton->AddChildComponent(factory.CreateLabelIn({Scale(8), Scale(42), Scale(110), Scale(42)}, Look::LabelStyleHeaderKelmScot, Scale(26),
            {.text = L(key + "text"), .textAlign = Align::Centre}, {.mouseChildren = false, .mouseEnabled = false}));
    }
    Add(mBattleButton);                                 // over the new board
    mBattleButton->visible = true;
    mBattleButton->SetEnabled(battlesLeft > 0);
    mCenter.Text({30, 422, 112, 30}, Look::LabelStyleBodyKomika, 20, L("guild_wars_war_report_you_can_battle_text"), Align::Right);
    mCenter.Text({146, 420, 24, 32}, Look::LabelStyleGoldKelmScot, 26, std::to_string(battlesLeft), Align::Centre)->name = "attacks_left";
    mCenter.Text({174, 422, 110, 30}, Look::LabelStyleBodyKomika, 20, L("guild_wars_war_report_more_times_text"));
}

// ---- a war that is over

void cmpGuildWarTab::CreatePreviousWarReportCenterPanel(const cRecentGuildWarInfo& war) {
    cWarParticipants own = *war.CachedWarParticipants, others = *war.CachedOpponentWarParticipants;
    const bool isWon = war.WinningGuildId == mGuild->GuildId;
    for (cWarParticipant& loser : isWon ? others : own) loser.CoinsEarned = 0;         // no bonus grows from them
    cPanel& panel = CreateCenterPanel("guild_wars_war_report_tab_text");
    mIsReadingEarlierWar = true;
    panel.Text({16, 12, 288, 26}, Look::LabelStyleBodyKomika, 19, L("guild_wars_war_report_war_ended"), Align::Centre);
    panel.Text({16, 36, 288, 34}, Look::LabelStyleDarkBrownKelmScot, 28, ageOfWar(cGlobals::TimeMgr->CurrentTime() - war.WarEndedTimestamp), Align::Centre);
    CreateScores(war.OpponentGuildInfo, war.NumWins, war.NumOpponentWins, "--", "--");

    const char* const faction = isWon ? "MYSTICAL" : "ELEMENTAL";
    panel.Text({16, 298, 288, 26}, Look::LabelStyleBodyKomika, 20, L("guild_wars_war_report_result_text"), Align::Centre);
    panel.Text({16, 322, 288, 50}, {"KelmScot", Look::GetQuorvanFontColor(faction), {cKivoConstants::GetTextOutlineFilter(Look::GetQuorvanStrokeColor(faction))}}, 40,
               L(isWon ? "guild_wars_war_report_victory_text" : "guild_wars_war_report_defeat_text"), Align::Centre);
    int battlesWon = 0;
    for (const cWarParticipants* side : {&own, &others})
        for (const cWarParticipant& each : *side)
            if (each.PlayerId == cGlobals::AuthPlayerId) battlesWon = each.NumAttackingWins;
    const bool hasEarned = war.NumPointsAwarded >= 0;
    panel.Paragraph({75, 386, 170, 56}, 20, replaceFirst(replaceFirst(L(hasEarned ? "guild_wars_war_report_your_guild_earned_text" : "guild_wars_war_report_your_guild_lost_text"),
        "[points]", std::to_string(std::abs(war.NumPointsAwarded))), "[honor]", std::to_string(battlesWon)), Align::Centre);
    if (war.NumWins == war.NumOpponentWins) panel.Text({16, 440, 288, 24}, Look::LabelStyleBodyKomika, 18, L("guild_wars_war_report_tied_text"), Align::Centre);
    CreateParticipantsPanel(own, others);
}

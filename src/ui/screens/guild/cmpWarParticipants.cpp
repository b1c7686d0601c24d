#include "cmpWarParticipants.h"
#include "cDefDataMgr.h"
#include "cmpCheckBox.h"
#include "frame/shortcuts.h"

using namespace guild;

static const rWarParticipantData& fighter(const rKivoBase& row) { return static_cast<const rWarParticipantData&>(row); }

// More wins, then fewer losses unless nothing was won.
static int compare(const rKivoBase& first, const rKivoBase& second) {
    const rWarParticipantData &a = fighter(first), &b = fighter(second);
    if (a.Wins() != b.Wins()) return a.Wins() > b.Wins() ? -1 : 1;
    if (a.Wins() > 0 && a.Losses() != b.Losses()) return a.Losses() < b.Losses() ? -1 : 1;
    return a.Participant.PlayerId < b.Participant.PlayerId ? -1 : 1;
}

cmpWarParticipants::cmpWarParticipants(const cWarParticipants& participants, cParticipantsView& view)
    : cKivoContainer(Scale(COLUMN_WIDTH), Scale(COLUMN_HEIGHT)), mView(view),
      mPages(AddChildComponent(ui::New<cmpTwoPages>(std::array{"guild_wars_participants_offense_button", "guild_wars_participants_defense_button"}, view.Page,
                                                    [&view](int page) { view.Page = page; }))) {
    CreateParticipantsTabContent(0, "guild_wars_participants_top_attackers_text", participants);
    CreateParticipantsTabContent(1, "guild_wars_participants_top_defenders_text", participants);
}

void cmpWarParticipants::CreateParticipantsTabContent(int page, const char* heading, const cWarParticipants& participants) {
    constexpr double BOX_Y = 334;
    cPanel panel(mPages->Page(page));
    panel.Clear();
    panel.Heading(75, heading);
    CreateList(panel, page, participants);
    const auto box = [&](double x, const char* key, bool isChecked, void (cmpWarParticipants::*changed)(int, bool)) {
        const auto made = ui::New<cmpCheckBox>(L(key), isChecked, [this, page, changed](cmpCheckBox& clicked) { (this->*changed)(page, clicked.IsChecked()); });
        made->NameBox(key);
        panel.Page(made, x, BOX_Y);
    };
    box(14, "guild_wars_participants_show_attempts_button", mView.ShowAttempts, &cmpWarParticipants::ShowAttempts);
    box(162, "guild_wars_participants_show_enemy_button", mView.ShowEnemy, &cmpWarParticipants::ShowEnemy);
    panel.Break(368);
    CreateWarLoot(panel, participants);
}

void cmpWarParticipants::CreateList(cPanel& panel, int page, const cWarParticipants& participants) {
    constexpr int ROWS = 7;
    constexpr double BAR = 3, THUMB_TRAVEL = 181;
    double& scrolled = mView.Scrolled[std::size_t(page)];
    const auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (const cWarParticipant& each : participants) rows->push_back(std::make_shared<rWarParticipantData>(each, mView.ShowAttempts, page == 0));
    const auto list = mLists[std::size_t(page)] = ui::New<cKivoSmoothGrid>(RendererClass<rdrWarParticipant>(), rows, ROWS, 1, cKivoSmoothGridOptions{
        .scrollBarOffset = Scale(BAR), .scrollCB = [&scrolled](double delta) { scrolled = std::clamp(scrolled + delta, 0., Scale(THUMB_TRAVEL)); }, .useScrollBar = true});
    list->SetSortFunction(compare);
    list->SetFilterFunction([this](const rKivoBase& row) {
        return fighter(row).Wins() + fighter(row).Losses() > 0 && (mView.ShowEnemy || fighter(row).Participant.InPlayersGuild);
    });
    panel.Page(list, 10, 104);
    list->Scroll(std::exchange(scrolled, 0));
}

void cmpWarParticipants::CreateWarLoot(cPanel& panel, const cWarParticipants& participants) {
    panel.Text({22, 386, 188, 32}, Look::LabelStyleDarkBrownKelmScot, 22, L("guild_wars_participants_your_war_loot_text"));
    if (room().Guild->Rank - 1 < int(game().TopGuildCoinsEarnBonusPercent.size()))
        panel.Add().CreateImage(Scale(214), Scale(380), "top_guild_bonus", {}, {.tooltipText = L("guild_wars_participants_top_guild_tooltip")});
    const auto self = std::ranges::find(participants, cGlobals::AuthPlayerId, &cWarParticipant::PlayerId);
    const int bonus = self == participants.end() ? 0 : victoryBonus(self->CoinsEarned, game().GuildWarWinCoinsMultiplierPercent);
    panel.Text({22, 428, 180, 32}, Look::LabelStyleBodyKomika, 20, L("guild_wars_participants_victory_bonus_text"));
    panel.Add().CreateImage(Scale(206), Scale(427), "header_coin", {.bitmapDataScale = Scale(.85)});
    panel.Text({244, 428, 60, 32}, Look::LabelStyleGoldKelmScot, 26, std::to_string(bonus));
}

// Each list has boxes of its own. The other one follows when the panel is next made.
void cmpWarParticipants::ShowAttempts(int page, bool show) {
    mView.ShowAttempts = show;
    const cKivoSmoothGrid& list = *mLists[std::size_t(page)];
    for (const cKivoRow& row : *list.AllData()) std::static_pointer_cast<rWarParticipantData>(row)->ShowAttempts = show;
    for (const auto& renderer : list.VisibleChildren()) dynamic_cast<rdrWarParticipant&>(*renderer).Update();
}

void cmpWarParticipants::ShowEnemy(int page, bool show) {
    mView.ShowEnemy = show;
    mView.Scrolled[std::size_t(page)] = 0;
    mLists[std::size_t(page)]->ApplyFilterAndSortFunctions();
}

#include "cmpTournamentPrizes.h"
#include "cDefDataMgr.h"
#include "cPackDef.h"
#include "cTournamentDef.h"
#include "cUtils.h"
#include "cmpPrizePayoutsPopup.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static constexpr double CREDIT_SCALE = .55, SIGN_SCALE = .5, HEADING_SIZE = 20;

static bool isInCredits(const cTournamentRankPayoutDef& prize) { return prize.PayoutType == cTournamentRankPayoutDef::PAYOUT_TYPE_TOURNAMENT_CREDITS; }

// Before enough players have come, those of the smallest tournament.
static const cTournamentRoundPayoutDef* prizesOf(const cTournament& tournament) {
    const cTournamentPayoutDef* payout = tournament.ScheduleData ? game().GetTournamentPayoutDef(tournament.ScheduleData->PayoutDefId) : nullptr;
    if (!payout || payout->RoundPayoutDefs.empty()) return nullptr;
    const auto* prizes = payout->GetPayoutForNumberOFRound(std::max(tournament.NumberOfRounds, payout->RoundPayoutDefs.begin()->first));
    return prizes && !prizes->RankPayoutDefs.empty() ? prizes : nullptr;
}

// A pack shows the sign of its set.
static std::string signOf(int entry) {
    const auto pack = packForPrize(entry);
    const auto& signs = cDefDataMgr::SetIconColouredImageNames();
    const auto sign = pack ? signs.find(game().GetPackDef(*pack).ExpansionId) : signs.end();
    return sign == signs.end() ? "" : sign->second;
}

static std::string ranked(std::string text, const char* token, int rank) { return replaceFirst(std::move(text), token, GetRankString(rank)); }
static std::string amounted(std::string text, int amount) { return replaceFirst(std::move(text), "[amount]", std::to_string(amount)); }

cmpTournamentPrizes::cmpTournamentPrizes(const cTournament& tournament)
    : cKivoContainer(Scale(WIDTH), Scale(HEIGHT)), mSchedule(tournament.ScheduleData.value_or(cTournamentScheduleData(nullptr))) {
    constexpr double OVERLAP = 8, TOP = 15, FROM_FOOT = 20;
    const cTournamentRoundPayoutDef* prizes = prizesOf(tournament);
    if (!prizes) return;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    const char* reward = isInCredits(prizes->RankPayoutDefs.begin()->second) ? "scene_tournament_lobby_credits_text" : "scene_tournament_lobby_packs_text";
    cKivoGroup::cElements all, lines;
    all.push_back(Text(Look::LabelStyleHeaderKelmScot, HEADING_SIZE, replaceFirst(L("scene_tournament_lobby_top_placers_earn_text"), "[reward]", L(reward)), IN_COLUMN));
    all.push_back(Gap(2));
    for (const auto& [rank, prize] : prizes->RankPayoutDefs) lines.push_back(RankLine(rank, prize));
    all.push_back(mUiFactory.CreateVGroup(0, 0, std::move(lines), -Scale(OVERLAP), IN_COLUMN));
    if (mSchedule.RewardTop50PercentWithCreditAmount > 0) AddBetterHalf(all, prizes->RankPayoutDefs.rbegin()->first + 1, int(tournament.Players.size()));
    else all.push_back(Text(Look::LabelStyleHeaderKomika, HEADING_SIZE, L("popup_tournament_payouts_all_players_text"), IN_COLUMN));
    mUiFactory.CreateVGroup(0, 0, std::move(all), 0, {.hAlign = eKivoHAlign::CENTER, .top = Scale(TOP), .vAlign = eKivoVAlign::TOP});

    const auto showAll = [schedule = mSchedule, rounds = tournament.NumberOfRounds](cComponentData&) {
        popups().ShowGenericKivoComponentPopup(ui::New<cmpPrizePayoutsPopup>(schedule, rounds));
    };
    mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_60_150, showAll, L("scene_tournament_lobby_view_full_button"), {.fontSizeOverride = Scale(24)},
        {.bottom = Scale(FROM_FOOT), .hAlign = eKivoHAlign::CENTER, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
         .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "view_full", .vAlign = eKivoVAlign::BOTTOM});
}

ui::Ref<cKivoLabel> cmpTournamentPrizes::Text(const cKivoLabelStyleDef& style, double size, const std::string& text, const cKivoOptions& place) {
    constexpr double MOST = 320;
    auto label = mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(size), {.text = text}, place);
    cQuorvansKivoFactory::FitLabel(*label, Scale(MOST));
    return label;
}

ui::Ref<cKivoComponent> cmpTournamentPrizes::Line(const std::string& text, const std::string& icon, double iconScale, bool isWinner) {
    constexpr double GAP = 4, WINNER_SIZE = 24, SIZE = 30;
    cKivoGroup::cElements parts{isWinner ? Text(Look::LabelStyleGoldKelmScot, WINNER_SIZE, text, IN_LINE) : Text(Look::LabelStyleHeaderKomika, SIZE, text, IN_LINE)};
    if (!icon.empty()) parts.push_back(mUiFactory.CreateImage(0, 0, icon, {.bitmapDataScale = Scale(iconScale)}, IN_LINE));
    return mUiFactory.CreateHGroup(0, 0, std::move(parts), Scale(GAP), IN_COLUMN);
}

ui::Ref<cKivoComponent> cmpTournamentPrizes::RankLine(int rank, const cTournamentRankPayoutDef& prize) {
    const std::string text = ranked(L("scene_tournament_lobby_place_text"), "[place]", rank);
    if (isInCredits(prize)) return Line(amounted(text, prize.TournamentCreditAmount * mSchedule.PayoutMultiplier), "tournament_credit", CREDIT_SCALE, rank == 1);
    const std::vector<int>& packs = prize.PackDefIds;
    return Line(amounted(text, int(packs.size())), packs.empty() ? "" : signOf(packs.front()), SIGN_SCALE, rank == 1);
}

void cmpTournamentPrizes::AddBetterHalf(cKivoGroup::cElements& all, int firstRank, int players) {
    all.push_back(Gap(4));
    all.push_back(mUiFactory.CreateImage(0, 0, "page_break", {}, IN_COLUMN));
    all.push_back(Gap(6));
    all.push_back(Text(Look::LabelStyleHeaderKelmScot, HEADING_SIZE, L("scene_tournament_lobby_top_50_text"), IN_COLUMN));
    if (firstRank > players) return;
    const int last = std::max((players + 1) / 2, firstRank);
    const std::string text = firstRank == last ? ranked(L("scene_tournament_lobby_place_text"), "[place]", last)
                                               : ranked(ranked(L("scene_tournament_lobby_place_range_text"), "[minPlace]", firstRank), "[maxPlace]", last);
    all.push_back(Line(amounted(text, mSchedule.RewardTop50PercentWithCreditAmount), "tournament_credit", CREDIT_SCALE));
}

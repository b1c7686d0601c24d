/*
 * Draws a tournament as a card: a banner on top and, below it, a paper over which panels for rules
 * and help can slide. UpdateData takes a record and ends in SecondPassedCB, which also runs with
 * each second. That compares CurrentLook with the look last drawn, calls Draw if they differ, and
 * then sets the countdown. Draw throws every part away and builds it anew, while the flags
 * mShowsRules and mShowsHelp outlive it, so PlacePanels can put an open panel back where it was.
 */
#include "rdrTournament.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cPlayerDataMgr.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "cmpPrizePayoutsPopup.h"
#include "frame/cTooltipMgr.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cTournamentClient.h"
#include "smartfox/clients/cTournamentPrepClient.h"
#include "tournamentParts.h"

using Look = cQuorvansUiConstants;

static constexpr double SLIDE_DURATION = .35;
static constexpr ui::Rect PAPER{6, 56, 473, 167};

rdrTournament::rdrTournament(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mFrame = mUiFactory.CreateImage(0, Scale(50), "arena_frame");
    mWindow = mUiFactory.CreateContainer(0, 0, Width(), Height());
    // A panel moved to the left vanishes at the edge of the paper instead of being seen beside the
    // card.
    mWindow->clip = InPaper(PAPER);
    mSecondPassed = cGlobals::TimeMgr->SecondPassed.Listen(Bind([this] { SecondPassedCB(); }));
    UpdateData(Data());
}

// ---- what it shows

void rdrTournament::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    // A missing record or one without TournamentInfo counts as -1, so going from nothing to
    // nothing is no change.
    const auto idOf = [](const auto& record) { return record && record->TournamentInfo ? record->TournamentInfo->TournamentId : -1; };
    const auto before = std::exchange(mTournament, std::dynamic_pointer_cast<rTournamentData>(row));
    // Open panels are closed only for another tournament. Fresh data of the same one, which may
    // come at any time, leaves the reader where he is.
    if (idOf(before) != idOf(mTournament)) mShowsRules = mShowsHelp = false;
    visible = mTournament && mTournament->TournamentInfo;
    if (!visible) return;
    // Info() may be used only from here on, after the test for a record with TournamentInfo.
    mTournamentDef = game().GetTournamentDef(Info().DefId);
    // Without a definition the card is hidden, and SecondPassedCB returns before anything is drawn
    // from it.
    visible = mTournamentDef;
    SecondPassedCB();
}

// Collects the values whose change calls for a new drawing. Whatever the card shows beyond them
// does not refresh by itself, so a new changing value belongs here too, in the order of the fields
// of cLook.
rdrTournament::cLook rdrTournament::CurrentLook() const {
    // The client holds a single tournament, so the player is registered for this one only if the
    // ids match and he is listed in it.
    const cTournament& own = server().TournamentClient.Tournament;
    const cTournamentScheduleData& schedule = Info().ScheduleData;
    return {Info().TournamentId, schedule.EntryCostCredits, schedule.EntryCostCoins, schedule.PayoutDefId, Info().Phase, Info().IsFull,
            own.TournamentId == Info().TournamentId && own.IsPlayerRegisteredForTournament(cGlobals::AuthPlayerId), player().TournamentCredits(), player().CurrencyOne()};
}

void rdrTournament::Draw() {
    // Must come first, for DrawPrize and DrawEntry read mLook.
    mLook = CurrentLook();
    // The old label goes with the part that held it. DrawNextOverlay makes a new one in the phase
    // CREATED and DrawBanner in REGISTRATION; in other phases it stays null.
    mCountdown = nullptr;
    const bool costsCredits = Info().ScheduleData.EntryCostCredits > 0;
    mFrame->colour = Look::Tint(costsCredits ? 0xC87F00 : 0x009131);
    DrawContent();
    DrawFullOverlay();
    DrawNextOverlay();
    DrawRulesPanel();
    DrawHelpPanel();
    DrawBanner();
    // Needs all the panels and the icon from DrawBanner, so it comes last. Nothing slides here, or
    // an open panel would move at each new drawing.
    PlacePanels(false);
}

// Puts the number of the type into a text key: for type 2, "tournament_" and "_help_text" give
// "tournament_2_help_text".
std::string rdrTournament::TypeText(const char* before, const char* after) const { return L(before + std::to_string(int(mTournamentDef->Type)) + after); }

void rdrTournament::DrawBanner() {
    constexpr double HEIGHT = 56, PICTURE = 58, SHIELD = 68;
    // Anew puts the banner into mWindow, which is clipped to the paper. The paper starts at 56 and
    // the banner lies above that, so it would be cut off if it were not moved out by the next
    // line.
    Anew(mBanner);
    Add(mBanner);                                       // beside the papers, not on them
    auto cloth = mBanner->AddChildComponent(mUiFactory.CreateThreeSliceImage(-Scale(2), -Scale(2), Look::HeaderBannerThreeSliceDef, Scale(RDR_WIDTH + 4)));
    cloth->scaleY = HEIGHT / PICTURE;
    cloth->colour = Look::Tint(Info().ScheduleData.EntryCostCredits > 0 ? Look::COLOR_YELLOW : 0x00CF46);
    auto help = mBanner->AddChildComponent(mUiFactory.CreateImageButton(Scale(16), Scale(4), "battle_help", {.clickCB = [this](cComponentData&) {
        // The same button opens and closes the help; the cancel picture on it is shown by
        // PlacePanels while the help is open.
        mShowsHelp = !mShowsHelp;
        PlacePanels(true);
    }}, buttonOptions("help")));
    mHeaderCloseAboutIcon = help->AddChildComponent(mUiFactory.CreateImage(0, 0, "cancel"));
    addText(*mBanner, InPaper({68, 4, 190, 44}), Look::LabelStyleHeaderKelmScot, Scale(32), {.hAlign = eKivoHAlign::LEFT, .text = TypeText("tournament_type_")});
    if (Info().Phase == eTournamentPhase::REGISTRATION) {
        addText(*mBanner, InPaper({262, 4, 110, 20}), Look::LabelStyleHeaderKomika, Scale(16), {.text = L("scene_tournament_starts_in_text")});
        mCountdown = addText(*mBanner, InPaper({262, 20, 110, 32}), Look::LabelStyleGoldKelmScot, Scale(28));
    }
    // Indexed by the number of the type. at() throws for a number above 3, so a further type needs
    // an entry here.
    constexpr std::array SIGNS{"", "tournament_shield", "tournament_axeArrows", "tournament_sword"};
    mBanner->AddChildComponent(mUiFactory.CreateImage(Scale(392), -Scale(8), SIGNS.at(std::size_t(mTournamentDef->Type))))->Resize(Scale(SHIELD), Scale(SHIELD));
}

void rdrTournament::DrawContent() {
    Anew(mContentContainer);
    AddPaper(*mContentContainer);
    // Constructed tournaments show deck rules and allowed sets, all others the packs of the card
    // pool.
    if (mTournamentDef->Type == eTournamentType::CONSTRUCTED) DrawRules();
    else DrawPool();
    auto line = mContentContainer->AddChildComponent(mUiFactory.CreateImage(Scale(24), Scale(126), "page_break"));
    line->Resize(Scale(437), Scale(12));
    line->alpha = .7;
    DrawPrize();
    DrawEntry();
}

void rdrTournament::DrawRules() {
    constexpr double SIZE = 62, SET = 30, APART = 6;
    const cDeckRules& rules = mTournamentDef->DeckRules();
    auto button = mContentContainer->AddChildComponent(mUiFactory.CreateImageButton(Scale(14), Scale(60), "popup_icon_ladder_rules", {.bitmapDataScale = SIZE / 138,
        .clickCB = [this](cComponentData&) {
            mShowsRules = true;
            PlacePanels(true);
        }}, buttonOptions("rules")));
    button->filters = {Look::DropShadow};
    addText(*mContentContainer, InPaper({80, 64, 190, 24}), Look::LabelStyleBodyKomika, Scale(18), {.hAlign = eKivoHAlign::LEFT, .text = L("scene_tournament_rules_text")});
    addText(*mContentContainer, InPaper({80, 86, 210, 30}), Look::LabelStyleBodyKelmScot, Scale(25),
            {.hAlign = eKivoHAlign::LEFT, .text = L("deck_rules_" + std::to_string(rules.DefId) + "_name")});
    addText(*mContentContainer, InPaper({300, 64, 160, 24}), Look::LabelStyleBodyKomika, Scale(18), {.text = L("scene_tournament_sets_text")});
    const ui::Rect box = InPaper({300, 86, 160, 30});
    // An empty list stands for all sets, not for none, and is shown as a text instead of icons.
    if (rules.AllowedSetDefIds.empty()) {
        addText(*mContentContainer, box, inColour(Look::LabelStyleHeaderKelmScot, TOURNAMENT_CYAN), Scale(24), {.text = L("scene_tournament_all_sets")});
        return;
    }
    std::vector<ui::Ref<cKivoComponent>> icons;
    for (const int set : rules.AllowedSetDefIds) icons.push_back(createSetIcon(mUiFactory, set, SET));
    mContentContainer->AddChildComponent(centreIn(box, std::move(icons), Scale(APART)));
}

void rdrTournament::DrawPool() {
    constexpr double FIRST = 100, STEP = 66, SIZE = 44;
    addText(*mContentContainer, InPaper({26, 64, 70, 24}), Look::LabelStyleBodyKomika, Scale(18), {.hAlign = eKivoHAlign::LEFT, .text = L("scene_tournament_card_pool_text")});
    double x = FIRST;
    // One icon for each set, 66 apart: 100, 166, 232. An icon is 44 wide and its count starts 26
    // further right, so the count of the first begins at 126, over the icon's lower right part.
    for (const auto& [set, packs] : countPacksBySet(*mTournamentDef)) {
        auto icon = mContentContainer->AddChildComponent(createSetIcon(mUiFactory, set, SIZE));
        icon->x = Scale(x), icon->y = Scale(62);
        icon->SetTooltip(cQuorvansKivoFactory::CreateCustomTooltip(L("expansion_name_" + toLower(game().GetExpansionDef(set).ExpansionName))));
        addText(*mContentContainer, InPaper({x + 26, 86, 34, 26}), inColour(Look::LabelStyleHeaderKelmScot, TOURNAMENT_CYAN), Scale(21),
                {.hAlign = eKivoHAlign::LEFT, .text = "x" + std::to_string(packs)});
        x += STEP;
    }
}

// True if this player has too many credits for a tournament that costs none. With a threshold of
// 50, he may join with 49 and no longer with 50. A fee in coins counts as costing no credits,
// since EntryCostCredits is then -1.
bool rdrTournament::IsOnlyForThePoor() const {
    return Info().ScheduleData.EntryCostCredits < 1 && player().TournamentCredits() >= game().FreeTournamentTcThreshold;
}

void rdrTournament::DrawPrize() {
    if (IsOnlyForThePoor()) {
        constexpr double CREDIT = 30;
        // The button of a registered player starts at 312. The text starts at 22, so a width of
        // 282 ends it at 304; without a button it may run to 456.
        const double width = mLook->IsRegistered ? 282 : 434;           // beside the button
        auto icon = mUiFactory.CreateImage(0, 0, "tournament_credit", {.bitmapDataScale = CREDIT / 40});
        auto most = mUiFactory.CreateLabelWithStyle(0, 0, inColour(Look::LabelStyleHeaderKelmScot, TOURNAMENT_CYAN), Scale(20),
                                                    {.text = std::to_string(game().FreeTournamentTcThreshold)});
        mContentContainer->AddChildComponent(centreIn(InPaper({22, 146, width, 64}), mUiFactory.CreateLabelIconArray(
            L("scene_tournament_for_players_text"), {"credits", "icon"}, {most, icon}, inColour(Look::LabelStyleBodyKomika, Look::COLOR_RED), Scale(20)), Scale(4)));
        return;
    }
    // A PayoutDefId of -1 means that there is no prize to show.
    if (Info().ScheduleData.PayoutDefId == -1) return;
    constexpr double SIZE = 64;
    mContentContainer->AddChildComponent(mUiFactory.CreateImageButton(Scale(20), Scale(146), "gift_coin100", {.bitmapDataScale = SIZE / 90,
        .clickCB = [this](cComponentData&) {
            popups().ShowGenericKivoComponentPopup(ui::New<cmpPrizePayoutsPopup>(Info().ScheduleData, Info().NumberOfRounds));
        }}, buttonOptions("prize")));
    addText(*mContentContainer, InPaper({90, 150, 190, 24}), Look::LabelStyleBodyKomika, Scale(18), {.hAlign = eKivoHAlign::LEFT, .text = L("scene_tournament_prize_text")});
    addText(*mContentContainer, InPaper({90, 172, 210, 32}), Look::LabelStyleBodyKelmScot, Scale(27), {.hAlign = eKivoHAlign::LEFT, .text = GetPrizeNameString()});
}

// The smallest table tells it of all.
std::string rdrTournament::GetPrizeNameString() const {
    constexpr int FEWEST_ROUNDS = 2;
    const cTournamentPayoutDef* payouts = game().GetTournamentPayoutDef(Info().ScheduleData.PayoutDefId);
    const cTournamentRoundPayoutDef* table = payouts ? payouts->GetPayoutForNumberOFRound(FEWEST_ROUNDS) : nullptr;
    const cTournamentRankPayoutDef* best = table ? table->GetPayoutForRank(1) : nullptr;
    // If the definition, the table or the first rank is missing, best is null and the booster
    // packs are named. Credits are named only if the first rank gets more than 0 of them.
    return L(best && best->TournamentCreditAmount > 0 ? "scene_tournament_credits_text" : "scene_tournament_booster_packs_text");
}

void rdrTournament::DrawEntry() {
    const auto add = [this](const char* buttonName, cKivoCB clicked, const std::string& text) {
        return mContentContainer->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(312), Scale(148), Look::BUTTON_SIZE_60_150_GREEN, std::move(clicked), text,
                                                                                    {.fontSizeOverride = Scale(27)}, buttonOptions(buttonName)));
    };
    // Asked before IsOnlyForThePoor, so a player who is registered keeps his way into the lobby
    // even if his credits have reached the threshold since.
    if (mLook->IsRegistered) {
        add("continue", [](cComponentData&) { showTournamentLobby(); }, L("scene_tournament_continue_button"));
        return;
    }
    if (IsOnlyForThePoor()) return;
    auto join = add("join", [this](cComponentData&) {
        // Reads the record at the click, so it also fits one that came later and looked the same,
        // for which nothing was drawn anew.
        if (const auto joinTournament = mTournament->JoinTournamentCB) joinTournament(Info());
    }, "");
    const cTournamentScheduleData& schedule = Info().ScheduleData;
    addEntryFee(mUiFactory, *join, schedule);
    // A credit cost of -1 means that coins are paid. Having exactly the fee is enough: 5 credits
    // enable the button at a cost of 5, and 4 do not.
    join->SetEnabled(schedule.EntryCostCredits == -1 ? mLook->Coins >= schedule.EntryCostCoins : mLook->Credits >= schedule.EntryCostCredits);
}

// ---- what slides over it

void rdrTournament::DrawRulesPanel() {
    Anew(mRulesContainer);
    AddPaper(*mRulesContainer);
    auto rules = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(17),
        {.htmlText = mTournamentDef->DeckRules().GetFormattedRules(nullptr), .maxTextWidth = int(Scale(310))});
    // The slider appears only if the text is higher than the view. The view ends at 24 + 325 =
    // 349, which leaves room for the button at 358.
    const auto view = mRulesContainer->AddChildComponent(ui::New<cQuorvansTouchView>(Scale(325), Scale(148), rules, cKivoTouchAreaOptions{
        .showSlider = rules->Height() > Scale(148), .sliderOffset = 15}));
    view->x = Scale(24), view->y = Scale(66);
    mRulesContainer->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(358), Scale(168), Look::BUTTON_SIZE_44_110, [this](cComponentData&) {
        mShowsRules = false;
        PlacePanels(true);
    }, L("okay"), {}, buttonOptions("rules_okay")));
}

// This panel has no button of its own; it is closed with the help button in the banner.
void rdrTournament::DrawHelpPanel() {
    Anew(mHelpContainer);
    AddPaper(*mHelpContainer);
    addText(*mHelpContainer, InPaper({28, 66, 430, 146}), Look::LabelStyleBodyKomika, Scale(21), {.text = TypeText("tournament_", "_help_text"), .wraps = true});
}

void rdrTournament::DrawFullOverlay() {
    Anew(mRegistrationFullContainer);
    // The overlay is built in any case and only hidden. A change of IsFull changes the look and so
    // leads to a new drawing.
    mRegistrationFullContainer->visible = Info().IsFull;
    AddPaper(*mRegistrationFullContainer, true);
    addText(*mRegistrationFullContainer, InPaper({26, 84, 433, 48}), Look::LabelStyleRedKelmScot, Scale(36), {.text = L("scene_tournament_registration_full_title")});
    addText(*mRegistrationFullContainer, InPaper({26, 140, 433, 34}), Look::LabelStyleHeaderKomika, Scale(22), {.text = L("scene_tournament_registration_full_text")});
}

void rdrTournament::DrawNextOverlay() {
    Anew(mNextTournamentContainer);
    mNextTournamentContainer->visible = Info().Phase == eTournamentPhase::CREATED;
    // The empty container is kept, because PlacePanels moves it in every phase.
    if (!mNextTournamentContainer->visible) return;
    AddPaper(*mNextTournamentContainer, true);
    addText(*mNextTournamentContainer, InPaper({56, 70, 220, 40}), Look::LabelStyleHeaderKelmScot, Scale(30),
            {.hAlign = eKivoHAlign::RIGHT, .text = L("scene_tournament_next_tournament_in_title")});
    mCountdown = addText(*mNextTournamentContainer, InPaper({284, 70, 150, 40}), Look::LabelStyleGoldKelmScot, Scale(34), {.hAlign = eKivoHAlign::LEFT});
    addText(*mNextTournamentContainer, InPaper({26, 118, 433, 34}), Look::LabelStyleHeaderKelmScot, Scale(26),
            {.text = replaceFirst(L("scene_tournament_next_tournament_in_text"), "[tournamentName]", L("tournament_name_" + std::to_string(Info().DefId)))});
    auto prize = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKomika, Scale(21),
        {.htmlText = replaceFirst(L("scene_tournament_next_tournament_win_text"), "[prize]", "<font color=\"#FECE10\">" + GetPrizeNameString() + "</font>")});
    mNextTournamentContainer->AddChildComponent(centreIn(InPaper({26, 170, 433, 28}), {prize}, 0));
    // Takes both the constant and an admin. The request names the slot, not the tournament.
    if (!SHOW_FORCE_TOURNAMENT_BUTTON || !player().IsAdmin()) return;
    mNextTournamentContainer->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(362), Scale(172), Look::BUTTON_SIZE_44_110, [this](cComponentData&) {
        server().TournamentPrepClient.SendADMIN_ForceRegistration(mTournament->SlotIndex);
    }, "ForceStart", {.fontSizeOverride = Scale(16)}, buttonOptions("force_start")));
}

// Replaces a part by an empty container as large as the card. It takes the field itself by
// reference, so the field points to the new container as soon as this returns.
ui::Ref<cKivoContainer> rdrTournament::Anew(ui::Ref<cKivoContainer>& part) {
    discard(part);
    part = mWindow->AddChildComponent(ui::New<cKivoContainer>(Width(), Height()));
    return part;
}

// Gives a panel its background, so it has to be called before texts and buttons are added. The
// dark kind also lays a nearly opaque rectangle over the paper, which sets the overlays off from
// the content.
void rdrTournament::AddPaper(cKivoContainer& panel, bool isDark) {
    auto paper = panel.AddChildComponent(mUiFactory.CreateImage(Scale(PAPER.x), Scale(PAPER.y), "arena_paper"));
    if (!isDark) return;
    paper->filters = {Look::ColorFilterDark};
    panel.AddChildComponent(mUiFactory.CreateRectangle(Scale(PAPER.x), Scale(PAPER.y), Scale(PAPER.w), Scale(PAPER.h),
        {.ellipseHeight = 6, .ellipseWidth = 6, .fillAlpha = .88, .fillColor = 0x171026, .outlineThickness = 0}));
}

// Out of sight is to the left.
void rdrTournament::PlacePanels(bool slides) {
    mHeaderCloseAboutIcon->visible = mShowsHelp;
    // Both flags can be set at once, since the help button stays in reach while the rules are
    // open. Closing the help then leaves the rules in place.
    const bool isCovered = mShowsRules || mShowsHelp;
    const auto place = [this, slides](const ui::Ref<cKivoContainer>& panel, bool isIn) {
        const double x = isIn ? 0 : -Width();
        if (slides) timer().Animate(panel, SLIDE_DURATION).To<&ui::Node::x>(x);
        else panel->x = x;
    };
    // These three share one place and move together, including those that are invisible at the
    // moment.
    for (const auto& panel : {mContentContainer, mRegistrationFullContainer, mNextTournamentContainer}) place(panel, !isCovered);
    place(mRulesContainer, mShowsRules);
    place(mHelpContainer, mShowsHelp);
}

void rdrTournament::SecondPassedCB() {
    // A hidden card may have no record, and everything below needs one.
    if (!visible) return;
    if (mLook != CurrentLook()) Draw();                 // also when he has been shopping. Else whoever taps on it may go on
    // Tested after Draw, which may have made the label or dropped it.
    if (!mCountdown) return;
    const std::int64_t left = Info().NextPhaseTime - cGlobals::TimeMgr->CurrentTime();
    // With NextPhaseTime 1000 and the time at 935, 65 seconds are shown. From 0 on the last text
    // stays until a change of the phase brings a new drawing.
    if (left > 0) mCountdown->SetText(ConvertSecondsToMSString(left));
}

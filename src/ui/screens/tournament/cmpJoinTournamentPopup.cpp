#include "cmpJoinTournamentPopup.h"
#include "cDeckRules.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "frame/cBoxLabel.h"
#include "frame/shortcuts.h"
#include "popups/cmpCurrentDeck.h"
#include "tournamentParts.h"

using Look = cQuorvansUiConstants;

static constexpr double BODY_X = 27, BODY_WIDTH = 600;

cmpJoinTournamentPopup::cmpJoinTournamentPopup(const cTournamentInfo& tournament, cDeck deck, std::function<void()> joinConfirmedCB)
    : mJoinConfirmedCB(std::move(joinConfirmedCB)), mPanel(mUiFactory.CreateImage(0, mMainContainer->Height(), "campaign_popup_small", {}, {.hAlign = eKivoHAlign::CENTER})) {
    constexpr double PACE = .85;
    const cTournamentDef& definition = *game().GetTournamentDef(tournament.DefId);
    addText(*mPanel, {Scale(137), Scale(12), Scale(380), Scale(48)}, Look::LabelStyleHeaderKelmScot, Scale(32), {.text = L("popup_join_tournament_title")});
    mPanel->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(Scale(598), Scale(16), [this](cComponentData&) { ClosePopup(); }));
    if (definition.Type == eTournamentType::CONSTRUCTED) CreateConstructed(definition, deck);
    else CreateDraftOrSealed(definition);
    auto price = mPanel->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(252), Scale(334), Look::BUTTON_SIZE_60_150, [this](cComponentData&) {
        mJoinConfirmed = true;
        ClosePopup();
    }, "", {}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "pay"}));
    addEntryFee(mUiFactory, *price, tournament.ScheduleData);
    ShowPopupCB = [this] { SlideIn(*mPanel, PACE * Look::POPUP_SLIDE_UP_SPEED); };
}

void cmpJoinTournamentPopup::CreateConstructed(const cTournamentDef& definition, const cDeck& deck) {
    constexpr double APART = 8;
    addText(*mPanel, {Scale(BODY_X), Scale(84), Scale(BODY_WIDTH), Scale(46)}, Look::LabelStyleGoldKelmScot, Scale(38), {.text = L("tournament_type_1")});
    mPanel->AddChildComponent(centreIn({Scale(BODY_X), Scale(136), Scale(BODY_WIDTH), Scale(34)}, {
        mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(23), {.text = L("scene_tournament_rules_text")}),
        mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(25), {.text = L("deck_rules_" + std::to_string(definition.DeckRules().DefId) + "_name")})},
        Scale(APART)));
    addText(*mPanel, {Scale(BODY_X), Scale(192), Scale(BODY_WIDTH), Scale(30)}, Look::LabelStyleBodyKomika, Scale(22), {.text = L("popup_join_tournament_deck_text")});
    auto tile = mPanel->AddChildComponent(ui::New<cmpCurrentDeck>(deck, cCurrentDeckOptions{.IsClickable = false, .ShowEditButton = false}));
    tile->x = Scale(176.5), tile->y = Scale(226);
}

void cmpJoinTournamentPopup::CreateDraftOrSealed(const cTournamentDef& definition) {
    constexpr double ICON = 30, APART = 14;
    const auto packs = countPacksBySet(definition);
    const bool isDraft = definition.Type == eTournamentType::DRAFT;
    addText(*mPanel, {Scale(BODY_X), Scale(84), Scale(BODY_WIDTH), Scale(46)}, Look::LabelStyleGoldKelmScot, Scale(38),
            {.text = L(isDraft ? "popup_join_tournament_draft_text" : "popup_join_tournament_sealed_text")});
    const std::string sets = packs.size() > 1 ? L("popup_join_tournament_mixed_text")
                                              : L("expansion_name_" + toLower(game().GetExpansionDef(packs.at(0).first).ExpansionName));
    addText(*mPanel, {Scale(BODY_X + 15), Scale(142), Scale(BODY_WIDTH - 30), Scale(64)}, Look::LabelStyleBodyKomika, Scale(24), {.text = replaceFirst(replaceFirst(
        L("popup_join_tournament_each_player_text"), "[num]", std::to_string(definition.PackRules->PackDefIds.size())), "[set]", sets), .wraps = true});
    std::vector<ui::Ref<cKivoComponent>> pieces{
        mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(23), {.text = L("popup_join_tournament_card_pool_text")})};
    for (const auto& [set, count] : packs) {
        auto number = mUiFactory.CreateLabelWithStyle(0, 0, inColour(Look::LabelStyleHeaderKelmScot, TOURNAMENT_CYAN), Scale(25), {.text = "x" + std::to_string(count)},
                                                      {.vAlign = eKivoVAlign::CENTER});
        pieces.push_back(ui::New<cKivoHGroup>(cKivoGroup::cElements{createSetIcon(mUiFactory, set, ICON), number}, Scale(2)));
    }
    mPanel->AddChildComponent(centreIn({Scale(BODY_X + 15), Scale(226), Scale(BODY_WIDTH - 30), Scale(50)}, std::move(pieces), Scale(APART)));
}

void cmpJoinTournamentPopup::ClosePopup() {
    constexpr double PACE = .9;
    SlideOut(*mPanel, [then = mJoinConfirmed ? mJoinConfirmedCB : nullptr] {
        popups().CloseGenericKivoComponentPopup();
        if (then) then();
    }, PACE * Look::POPUP_SLIDE_DOWN_SPEED);
}

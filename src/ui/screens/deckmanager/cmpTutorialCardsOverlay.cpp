#include "cmpTutorialCardsOverlay.h"
#include "cDefDataMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

static constexpr double NAME_SIZE = 30, NAME_HEIGHT = 40;

cmpTutorialCardsOverlay::cmpTutorialCardsOverlay() : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mUiFactory.CreateRectangle(0, 0, Width(), Height(), {.fillAlpha = .9, .outlineThickness = 0});
}

void cmpTutorialCardsOverlay::ShowCardTypes(const std::vector<int>& cards) {
    Show(cards, CARD_SCALE_LARGE, [this](const cCardDef& card) {
        return mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(NAME_SIZE), {.text = L("cardtype_" + toLower(textOf(card.CardType)))});
    });
}

void cmpTutorialCardsOverlay::ShowCardRarities(const std::vector<int>& cards) {
    Show(cards, CARD_SCALE_SINGLE, [this](const cCardDef& card) {
        return mUiFactory.CreateLabel(0, 0, "KelmScot", Scale(NAME_SIZE), {.filters = {cKivoConstants::GetTextOutlineFilter(Look::COLOR_DARK_BROWN)},
            .fontColor = cConstants::CARD_RARITY_COLORS(card.Rarity) & 0xFFFFFF, .text = L("rarity_" + toLower(textOf(card.Rarity)))});
    });
}

void cmpTutorialCardsOverlay::Show(const std::vector<int>& ids, double scale, const cName& nameOf) {
    constexpr double GAP = 5, ABOVE_BOTTOM = 50, WHOLE_WAY = .3, FADE = .1;
    ui::Timeline timeline;
    double left = -1;
    for (const int id : ids) {
        const auto card = ui::New<cmpStaticCard>(id, scale);
        const double step = card->Width() + Scale(GAP);
        if (left < 0) left = (Width() - (step * double(ids.size()) - Scale(GAP))) / 2;
        const auto group = mUiFactory.AddComponent(Width(), 0, ui::New<cKivoContainer>(card->Width(), card->Height() + Scale(NAME_HEIGHT)));
        group->y = Height() - group->Height() - Scale(ABOVE_BOTTOM);
        group->Add(card);
        const auto label = group->Add(nameOf(game().GetCardDef(id)));
        label->x = (card->Width() - label->TextWidth()) / 2, label->y = card->Height();
        label->alpha = 0;
        const double place = left + step * double(mCards.size());
        timeline.Then(timer().Animate(group, WHOLE_WAY * (1 + (place - left) / (Width() - left))).To<&ui::Node::x>(place));
        timeline.Then(timer().Animate(label, FADE).To<&ui::Node::alpha>(1));
        mCards.push_back(card);
    }
    timer().After(this, timeline.end, [] {
        if (cTutorialSequenceMgr::IsRunning()) cGlobals::TutorialSequenceMgr->ActionComplete();
    });
}

void cmpTutorialCardsOverlay::BeginGlowCard(int id) {
    for (const auto& card : mCards) {
        const bool isIt = card->CardDefId() == id;
        card->filters.clear();
        if (!isIt) card->filters = {Look::ColorFilterDisabled};
        if (!isIt) continue;
        card->ShowHighlight();
        card->ShowShimmer(eRarities::COMMON);
    }
}

void cmpTutorialCardsOverlay::EndGlowCard(int id) {
    for (const auto& card : mCards) {
        card->filters.clear();
        if (card->CardDefId() != id) continue;
        card->HideHighlight();
        card->RemoveShimmerSwf();
    }
}

#include "cmpDealtPack.h"
#include "cDefDataMgr.h"
#include "cardface/cCardCache.h"
#include "cardface/readableCard.h"
#include "frame/cQuorvansSounds.h"
#include "frame/shortcuts.h"

static constexpr double MIDDLE_Y = cConstants::GAME_HEIGHT / 2. - 110;

cmpDealtPack::cmpDealtPack(const std::vector<int>& cards, int packDefId)
    : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)), mPack(game().GetPackDef(packDefId)) {
    constexpr double GAP = 10;
    const auto rows = std::size_t(std::max(mPack.DisplayRows, 1)), columns = std::size_t(std::max(mPack.DisplayCols, 1)), shown = std::min(cards.size(), rows * columns);
    for (std::size_t i = 0; i < shown; ++i) {
        const auto card = mCards.emplace_back(Add(createReadableCard(cards[i], eCardScale::CARD_SCALE_MEDIUM)));
        const double width = card->Width() + Scale(GAP), height = card->Height() + Scale(GAP);
        const std::size_t row = i / columns, inRow = std::min(columns, shown - row * columns);
        card->x = (Width() - double(inRow) * width + Scale(GAP)) / 2 + double(i % columns) * width;
        card->y = Scale(MIDDLE_Y) - (double(rows) * height - Scale(GAP)) / 2 + double(row) * height;
        mPlaces.push_back({card->x, card->y});
    }
}

void cmpDealtPack::Hide() {
    for (const auto& card : mCards) card->visible = false;
}

double cmpDealtPack::Open(bool withHighlights) {
    constexpr double BEGINNING = .1, FADE_IN = .2, SOUND = .5, SLASH_IN = .15, SLASH_STAYS = .1, FLIGHT = .12, LINGERS = .45, FADE_OUT = .15;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height())->pointerChildren = false;
    const auto picture = factory.CreateImage(0, 0, mPack.Image, {}, {.alpha = 0, .hAlign = eKivoHAlign::CENTER});
    picture->y = Scale(MIDDLE_Y) - picture->Height() / 2;
    const auto slash = picture->AddChildComponent(factory.CreateImage(0, 0, "pack_slash", {}, {.alpha = 0, .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    timer().Animate(picture, FADE_IN).To<&ui::Node::alpha>(1).Delay(BEGINNING);
    timer().After(this, BEGINNING + SOUND, [] { cKivoSounds::Play(cQuorvansSounds::STORE_PACK_OPENED); });
    timer().Animate(slash, SLASH_IN).To<&ui::Node::alpha>(1).Delay(BEGINNING + SOUND);
    double start = BEGINNING + SOUND + SLASH_IN + SLASH_STAYS;
    for (std::size_t i = 0; i < mCards.size(); ++i, start += FLIGHT)
        timer().After(mCards[i].get(), start, [this, withHighlights, card = mCards[i].get(), place = mPlaces[i]] {
            card->visible = true;
            card->x = Width() / 2, card->y = Scale(MIDDLE_Y);
            card->scaleX = card->scaleY = 0;
            timer().Animate(card, FLIGHT).To<&ui::Node::x>(place.x).To<&ui::Node::y>(place.y).To<&ui::Node::scaleX>(1).To<&ui::Node::scaleY>(1)
                .Ease(ui::ease::BackInOut()).Done([card, withHighlights] {
                    card->ShowShimmer();
                    if (withHighlights) card->ShowHighlight();
                });
        });
    timer().Animate(picture, FADE_OUT).To<&ui::Node::alpha>(0).Delay(start + LINGERS).Done([picture = picture.get()] { picture->visible = false; });
    return start;
}

void cmpDealtPack::Leave() {
    constexpr double SECONDS = .3;
    pointer = pointerChildren = false;
    timer().Animate(this, SECONDS).To<&ui::Node::x>(Width()).Done(Bind([this] {
        Remove();
        CleanUp();
    }));
}

/*
 * Lets cards fly one by one from the middle of a popup to their places, after a slash and its
 * sound. Derived popups add their tiles first and then call Reveal, which schedules only what it
 * finds. Clicks are let through from Reveal until the first Report, which hands the reason to
 * whoever opened the popup.
 */
#include "cmpCardReveal.h"
#include "cardface/readableCard.h"
#include "frame/cQuorvansSounds.h"
#include "frame/shortcuts.h"

cmpCardReveal::cmpCardReveal(cClosedCB closedCB) : mCloseCB(std::move(closedCB)) {
    pointerChildren = false;
    mSlash = mUiFactory.CreateImage(0, 0, "pack_slash", {}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .visible = false});
    mCloseButton = mUiFactory.CreateQuorvansCloseButton(0, 0, [this](cComponentData&) { SlideAway(); },
        {.hAlign = eKivoHAlign::RIGHT, .right = Scale(16), .top = Scale(16), .vAlign = eKivoVAlign::TOP});
    mCloseButton->visible = false;
    mCloseButton->name = "close";
}

void cmpCardReveal::AddCard(int card, double scale, bool isLimitedEdition, ui::Point middle) {
    AddTile(createReadableCard(card, scale, isLimitedEdition), middle);
}

void cmpCardReveal::AddTile(const ui::Ref<cKivoComponent>& tile, ui::Point middle) {
    mMainContainer->AddChildComponent(tile);
    // The place is the tile's top left corner: 100 wide around a middle of 300, it lands at x 250.
    mTiles.push_back({tile, {middle.x - tile->Width() / 2, middle.y - tile->Height() / 2}});
    tile->visible = false;
}

double cmpCardReveal::Reveal() {
    constexpr double BEGINNING = .05, SLASH = .3, SOUND = .1, PAUSE = .1, FLIGHT = .12;
    pointerChildren = true;
    timer().After(this, BEGINNING, [this] { mSlash->visible = true; });
    timer().After(this, BEGINNING + SOUND, [] { cKivoSounds::Play(cQuorvansSounds::STORE_PACK_OPENED); });
    // The first flight starts at .05 + .3 + .1 = .45 seconds, and each further one as the last has
    // landed. Five tiles thus take .45 + 5 * .12 = 1.05.
    double start = BEGINNING + SLASH + PAUSE;
    for (const cTile& tile : mTiles) {
        timer().After(this, start, [this, tile] {
            cKivoComponent& flying = *tile.Component;
            flying.visible = true;
            flying.x = mMainContainer->Width() / 2, flying.y = mMainContainer->Height() / 2;
            flying.scaleX = flying.scaleY = 0;
            // Only real cards shimmer on landing; for other tiles the cast gives null.
            timer().Animate(&flying, FLIGHT).To<&ui::Node::x>(tile.Place.x).To<&ui::Node::y>(tile.Place.y).To<&ui::Node::scaleX>(1).To<&ui::Node::scaleY>(1)
                .Ease(ui::ease::BackInOut()).Done([card = dynamic_cast<cmpStaticCard*>(&flying)] {
                    if (card) card->ShowShimmer();
                });
        });
        start += FLIGHT;
    }
    return start;
}

void cmpCardReveal::Report(const std::string& reason) {
    pointerChildren = false;
    // Taken out of the member before the call, so a second report finds nothing, and the function
    // outlives the popup if its owner closes it from within.
    if (const auto report = std::exchange(mCloseCB, nullptr)) report(reason);
}

void cmpCardReveal::SlideAway() {
    SlideOut(*mMainContainer, [this] { Report(CLOSED_CLOSE); });
}

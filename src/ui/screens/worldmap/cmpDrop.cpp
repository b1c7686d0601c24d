/*
 * Moves a picture from a node to the ground and from there to the header. A timer calls Fall until
 * the drop has bounced often enough to lie still, and only then does it react to the pointer.
 * Collect lifts it onto the stage and lets it fly to its counter. CleanUp takes its amount off the
 * header's offset, at the end of the flight or whenever the drop is cleaned up before that.
 */
#include "cmpDrop.h"
#include "cResourceMgr.h"
#include "frame/cQuorvansSounds.h"
#include "frame/cQuorvansUiConstants.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"

using ui::Node;

struct cKindOfDrop {
    const char* Picture;
    int cmpHeader::*HeldBack;                           // counted in the header; none: it flies to the corner
};
// The type is the index into the table, so the rows must stand in the order of eType, and a new
// type needs its row at the same position.
static const cKindOfDrop& kindOf(cmpDrop::eType type) {
    static constexpr cKindOfDrop kinds[]{{"drop_coin_icon", &cmpHeader::DisplayOffsetCurrencyOne},
                                         {"drop_essence_icon", nullptr},
                                         {"drop_gem_icon", &cmpHeader::DisplayOffsetCurrencyTwo},
                                         {"drop_stone_icon", nullptr},
                                         {"drop_energy_icon", &cmpHeader::DisplayOffsetEnergy}};
    return kinds[type];
}

// The timer is the last member to be set up, so Fall finds the speed, the time and the number of
// bounces ready. The drop changes its own copy of the fall.
cmpDrop::cmpDrop(const cFall& fall, eType type, int amount, int defId)
    : cKivoImage(cResourceMgr::GetInstance().getBitmapAsset(kindOf(type).Picture)), mType(type), mAmount(amount), mDefId(defId), mFall(fall),
      mLastUpdate(timer().Now()), mFalling(timer().Every(this, 0, [this] { Fall(); })) {
    x = fall.From.x, y = fall.From.y;
    pointer = pointerChildren = false;                  // only what lies still can be picked up
}

// Also runs for drops that nobody picked up, so that their amount does not stay held back. The
// check lets a second call pass without subtracting twice, and it has to come before the base
// class cleans up.
void cmpDrop::CleanUp() {
    if (!CleanedUp() && cGlobals::Header) {
        if (const auto heldBack = kindOf(mType).HeldBack) cGlobals::Header->*heldBack -= mAmount;
        cGlobals::Header->Update();
    }
    cKivoImage::CleanUp();
}

void cmpDrop::Fall() {
    constexpr double GRAVITY = 800;
    constexpr int MOST_BOUNCES = 3;
    // Reads the time of the last step and stores the new one in one go, so that the speed of the
    // fall does not depend on how often the timer calls.
    const double now = timer().Now(), seconds = now - std::exchange(mLastUpdate, now);
    ui::Point& speed = mFall.Speed;
    speed.y += GRAVITY * seconds;
    x += speed.x * seconds;
    y += speed.y * seconds;
    // y grows downwards. A drop bounces only when it is below the floor and still sinking; one
    // that is on its way up is left alone.
    if (y <= mFall.Floor || speed.y <= 0) return;
    y = mFall.Floor;
    // Each bounce halves both speeds and turns the vertical one round: {40, 300} becomes {20,
    // -150}. After three of them, the fourth touch ends the fall, with the drop exactly on the
    // floor.
    speed = {speed.x / 2, speed.y / -2};
    if (++mBounces <= MOST_BOUNCES) return;
    mFalling.Cancel();
    AllowMouseOverVisualChanges = false;
    pointer = true;
    SetCustomMouseOverCB([this](cComponentData&) { Collect(); });
}

std::string cmpDrop::CollectedText() const {
    // The plural has a key of its own: 1 coin reads "currency_1", 3 coins read
    // "currency_1_plural". Essences and stones are named by id instead, as in "essence_7_name".
    const auto counted = [this](const char* key) { return L(std::string(key) + (mAmount > 1 ? "_plural" : "")); };
    const auto named = [this](const char* kind) { return L(kind + std::to_string(mDefId) + "_name"); };
    const std::string amount = "+" + std::to_string(mAmount) + " ";
    switch (mType) {
    case TYPE_COIN: return amount + counted("currency_1");
    case TYPE_GEM: return amount + counted("currency_2");
    case TYPE_ESSENCE: return amount + named("essence_");
    case TYPE_STONE: return amount + named("stone_");
    case TYPE_ENERGY: return amount + L("energy");
    }
    return amount;
}

void cmpDrop::RiseText() {
    // The text becomes a child of the drop's parent, not of the drop, which is about to leave the
    // map and fade.
    auto text = Parent()->Add(ui::New<cKivoLabel>("KelmScot", Scale(24),
        cKivoLabelOptions{.filters = {cKivoConstants::GetTextOutlineFilter()}, .text = CollectedText()}));
    text->pointer = text->pointerChildren = false;
    text->x = x + (Width() - text->Width()) / 2;
    text->y = y;
    timer().Animate(text, 1.5).To<&Node::y>(y - Scale(50)).To<&Node::alpha>(0)
        .Done([text = text.get()] { text->CleanUp(), text->Remove(); });
}

void cmpDrop::Collect() {
    constexpr double SECONDS = .5;
    // Without this, passing over the drop again during its flight would collect it a second time.
    SetCustomMouseOverCB(nullptr);
    pointer = false;                                    // a node below it may be what is tapped
    cKivoSounds::Play(cQuorvansSounds::WORLDMAP_COLLECT_DROP);
    // Has to come before the move to the stage, because it uses the drop's parent and its place on
    // the map.
    RiseText();

    const ui::Matrix place = ToStage();                 // the map may be small at the moment
    const ui::Point corner = place * ui::Point{};
    OnStage()->Add(ui::Ref<cmpDrop>(this));             // above map and header, and no longer the map's
    x = corner.x, y = corner.y;
    // Place and size on the stage are taken from the matrix read before the move, so the drop does
    // not jump. On a map shown at half size it goes on at scale .5.
    scaleX = scaleY = place.a;
    const auto counted = kindOf(mType).HeldBack;
    const ui::Point target = counted && cGlobals::Header ? cGlobals::Header->PlaceOfCounter(counted) : ui::Point{};
    // x moves evenly while y starts slowly and speeds up, which bends the path. Both take equally
    // long, so only one of them cleans up at the end, and the header counts the drop as it
    // arrives. Without a counter or a header the target is the stage's origin.
    timer().Animate(this, SECONDS).To<&Node::x>(target.x).Ease(ui::ease::Linear);
    timer().Animate(this, SECONDS).To<&Node::y>(target.y).To<&Node::alpha>(0).Ease(ui::ease::CircIn).Done([this] { CleanUp(), Remove(); });
}

/*
 * Keeps the place where a sprite collides apart from the place where it is drawn. StartStep
 * remembers the old place, Update may change it, and ShowBetweenSteps draws the sprite part of the
 * way between them.
 */
#include "cmpSprite.h"
#include "cmpBreakout.h"

cmpSprite::cmpSprite(cmpBreakout& game, double width, double height)
    : mGame(game), mDrawn(Add(ui::New<cKivoContainer>(width, height))), mWidth(width), mHeight(height) {}

void cmpSprite::Init() {
    cKivoComponent::Init();
    mGame.AddSprite(*this);
}

void cmpSprite::PlaceAt(double left, double top) {
    x = left, y = top;
    // Makes the old place equal to the new one, or the sprite would be drawn gliding there.
    StartStep();
}

void cmpSprite::ShowBetweenSteps(double part) {
    // An offset from the sprite's own place: moved from 100 to 110, a part of .25 gives -7.5,
    // drawn at 102.5.
    mDrawn->x = (mBefore.x - x) * (1 - part);
    mDrawn->y = (mBefore.y - y) * (1 - part);
}

void cmpSprite::ChangeSize(double width, double height) {
    mWidth = width, mHeight = height;
    mDrawn->Resize(width, height);
}

ui::Ref<cKivoLabel> cmpSprite::CreateNumber(const char* font, double size) {
    return ui::New<cKivoLabel>(font, Scale(size), cKivoLabelOptions{.filters = {cKivoConstants::GetTextOutlineFilter()}});
}

void cmpSprite::ShowChange(cKivoLabel& number, int change) {
    constexpr std::uint32_t GAIN = 0x00FF00, LOSS = 0xFF0000;
    number.SetColour(change > 0 ? GAIN : LOSS);
    number.SetText((change > 0 ? "+" : "") + std::to_string(change));
}

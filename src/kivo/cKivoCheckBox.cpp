/*
 * Builds a check box from a box, a check mark and a label given by the caller, and sets them side
 * by side in a group. The whole component is the button: a click reaches SetSelected, which stores
 * the state, shows or hides the mark and then calls back.
 */
#include "cKivoCheckBox.h"
#include "cKivoFactory.h"

cKivoCheckBox::cKivoCheckBox(ui::Ref<cKivoComponent> label, const std::string& imageName, cChangedCB changeCB, cKivoCheckBoxOptions options)
    : cKivoComponent(true, [this](cComponentData&) { SetSelected(!mSelected); }), ChangedCallback(std::move(changeCB)),
      mSelected(options.selected), mLabel(std::move(label)) {
    const double side = options.boxSize;
    auto text = dynamic_cast<cKivoLabel*>(mLabel.get());
    // A text label of width 80 with a gap of 5 and a box of 25 gives 110.
    mWidth = int((text ? text->TextWidth() : mLabel->Width()) + options.gap + side);
    mHeight = int(std::max(side, text ? text->TextHeight() : mLabel->Height()));
    mLabel->SetAlignmentProperties({.vAlign = eKivoVAlign::CENTER, .vCenter = 0});

    cKivoFactory factory(*this);
    auto box = factory.CreateContainer(0, 0, side, side, {.vAlign = eKivoVAlign::CENTER});
    // The option is a radius, while the rectangle takes the full width of the corner's ellipse,
    // hence the doubling.
    factory.CreateRectangle(0, 0, side, side, {.ellipseWidth = 2 * options.boxCorner, .fillColor = options.boxFillColor,
                                               .outlineColor = options.boxOutlineColor, .outlineThickness = double(options.boxOutlineSize)},
                            {.alpha = options.boxFillAlpha, .vAlign = eKivoVAlign::CENTER});
    mCheckImage = factory.CreateImage(0, 0, imageName, {.bitmapDataScale = options.imageBitmapDataScale},
        {.bottom = options.imageBottom, .hAlign = eKivoHAlign::LEFT, .left = options.imageLeft, .mouseEnabled = false,
         .vAlign = eKivoVAlign::BOTTOM, .visible = mSelected});
    Add(ui::New<cKivoHGroup>(cKivoGroup::cElements{box, mLabel}, options.gap));
}

void cKivoCheckBox::CleanUp() {
    ChangedCallback = nullptr;
    mCheckImage = nullptr;
    mLabel = nullptr;
    cKivoComponent::CleanUp();
}

void cKivoCheckBox::SetSelected(bool selected) {
    mSelected = selected;
    if (mCheckImage) mCheckImage->visible = selected;
    // A copy is called, because the callback may clean up this check box or replace
    // ChangedCallback while it runs.
    if (auto callback = ChangedCallback) callback(*this);
}

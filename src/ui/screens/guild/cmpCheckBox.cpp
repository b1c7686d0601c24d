#include "cmpCheckBox.h"
#include "guildColumns.h"

cmpCheckBox::cmpCheckBox(const std::string& label, bool isChecked, std::function<void(cmpCheckBox&)> changedCB) {
    constexpr double TEXT_WIDTH = 112, BOX = 20, GAP = 7, TOP = 3, CHECK = .45;
    using Look = cQuorvansUiConstants;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    factory.CreateLabelIn({0, 0, Scale(TEXT_WIDTH), Height()}, Look::LabelStyleHeaderKomika, Scale(18), {.text = label, .textAlign = ui::TextStyle::Right, .verticalSpacing = -7},
                          {.mouseChildren = false, .mouseEnabled = false});
    mBox = factory.CreateRectangle(Scale(TEXT_WIDTH + GAP), Scale(TOP), Scale(BOX), Scale(BOX), {.fillColor = 0x665C5B, .outlineThickness = 2});
    mCheck = factory.CreateImage(0, 0, "check", {.bitmapDataScale = Scale(CHECK)}, {.mouseChildren = false, .mouseEnabled = false, .visible = isChecked});
    mCheck->x = mBox->x + (Scale(BOX) - mCheck->Width()) / 2, mCheck->y = mBox->y + (Scale(BOX) - mCheck->Height()) / 2;
    mBox->SetIsButton(true);
    mBox->MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    mBox->MouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK;
    mBox->SetCustomClickCB([this, changedCB = std::move(changedCB)](cComponentData&) {
        mCheck->visible = !mCheck->visible;
        if (changedCB) changedCB(*this);
    });
}

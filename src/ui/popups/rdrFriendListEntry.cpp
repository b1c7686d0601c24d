#include "rdrFriendListEntry.h"

using Look = cQuorvansUiConstants;

rdrFriendListEntry::rdrFriendListEntry(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double BAND = 322, BOX = 20, BOX_X = 6, NAME_X = 32;
    constexpr std::uint32_t BAND_COLOUR = 0x5A3A26, BOX_COLOUR = 0x1C100C;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mBand = mUiFactory.CreateRectangle(0, 0, Scale(BAND), Height(), {.fillAlpha = .16, .fillColor = BAND_COLOUR, .outlineThickness = 0});
    mBox = mUiFactory.CreateRectangle(Scale(BOX_X), 0, Scale(BOX), Scale(BOX), {.fillColor = Look::COLOR_WHITE, .outlineColor = BOX_COLOUR},
                                      {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .vAlign = eKivoVAlign::CENTER});
    mTick = mBox->AddChildComponent(mUiFactory.CreateImage(0, 0, "check", {.bitmapDataScale = .5}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    mBox->SetIsButton(true);
    mBox->SetCustomClickCB([this](cComponentData&) {
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        SetSelected(!Selected());
        if (const auto friendly = mFriend; friendly->SelectedCB) friendly->SelectedCB(*this);
    });
    mName = mUiFactory.CreateLabelWithStyle(Scale(NAME_X), 0, Look::LabelStyleBodyKomika, Scale(20), {.fontColor = Look::COLOR_BLACK},
                                            {.mouseChildren = false, .mouseEnabled = false});
    Update();
}

void rdrFriendListEntry::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    Update();
}

void rdrFriendListEntry::Update() {
    constexpr double LONGEST = 284;
    mFriend = std::dynamic_pointer_cast<rFriendListEntryData>(Data());
    visible = bool(mFriend);
    if (!mFriend) return;
    mBox->name = "friend_" + std::to_string(mFriend->RowIndex);
    mBand->visible = mFriend->RowIndex % 2 == 0;
    mTick->visible = mFriend->Selected;
    if (mName->Text() == mFriend->FriendData->UserName) return;
    cQuorvansKivoFactory::SetFittingText(*mName, mFriend->FriendData->UserName, Scale(20), Scale(LONGEST));
    mName->y = (Height() - mName->Height()) / 2;
}

void rdrFriendListEntry::SetSelected(bool isSelected) {
    mFriend->Selected = isSelected;
    mTick->visible = isSelected;
}

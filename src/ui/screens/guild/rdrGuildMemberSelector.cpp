#include "rdrGuildMemberSelector.h"

using Look = cQuorvansUiConstants;

rdrGuildMemberSelector::rdrGuildMemberSelector(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    const cKivoOptions deaf{.mouseChildren = false, .mouseEnabled = false};
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mBackground = mUiFactory.CreateImageButton(0, 0, "member_button", {.clickCB = [this](cComponentData&) {
        if (mRow->SelectedCB) mRow->SelectedCB(*this);
    }}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    mRank = mUiFactory.CreateImage(Scale(10), Scale(10), "member_rank_icon", {}, deaf);
    mName = mUiFactory.CreateLabelWithStyle(Scale(41), Scale(9), Look::LabelStyleHeaderKelmScot, Scale(20), {}, deaf);
    mRow = std::dynamic_pointer_cast<rGuildMemberSelectorData>(Data());
    Update();
}

void rdrGuildMemberSelector::UpdateData(const cKivoRow& row) {
    if (row != Data()) {
        rdrKivoBase::UpdateData(row);
        mRow = std::dynamic_pointer_cast<rGuildMemberSelectorData>(row);
    }
    Update();
}

void rdrGuildMemberSelector::SetSelected(bool isSelected) {
    mRow->IsSelected = isSelected;
    UpdateData(mRow);
}

void rdrGuildMemberSelector::Update() {
    constexpr double NAME_WIDTH = 206;
    const cGuildPlayerSlot& slot = mRow->PlayerSlot;
    mBackground->name = slot.PlayerInfo.PlayerName;
    mBackground->filters = {Look::DropShadow};
    if (mRow->IsSelected) mBackground->filters.insert(mBackground->filters.begin(), Look::ColorFilterHighlighted);
    mRank->colour = Look::GetGuildStatusColorTransform(slot.SlotType == cGuildPlayerSlot::SLOT_TYPE_GUILD_INVITE ? -1 : slot.GuildStatus);
    cQuorvansKivoFactory::SetFittingText(*mName, slot.PlayerInfo.PlayerName, Scale(20), Scale(NAME_WIDTH));
    mName->y = (Height() - mName->Height()) / 2;
}

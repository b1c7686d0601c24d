#include "rdrDeckSelector.h"
#include "cPlayerDataMgr.h"
#include "frame/shortcuts.h"

void rdrDeckSelector::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    Update();
}

void rdrDeckSelector::Update() {
    discard(mItem);
    const auto slot = std::dynamic_pointer_cast<rDeckSelectorData>(Data());
    visible = bool(slot);
    if (!slot) return;
    mItem = AddChildComponent(ui::New<cmpDeckSelectorPopupItem>(
        cDeckSelectorPopupItemData{player().GetDeckByIndex(slot->DeckIndex), slot->SelectingDeckType, slot->DeckRules}, slot->DeckClickedCB, slot->EditDeckClickedCB));
}

/*
 * Lays toggles out in a row and remembers the index of the chosen one. Each tab carries its place
 * in its ComponentData, by which TabClicked knows it. A change is reported first, then the old tab
 * is switched off and the index moved on.
 */
#include "cKivoHTabGroup.h"
#include "cGameError.h"
#include <algorithm>

cKivoHTabGroup::cKivoHTabGroup(double gap, cChangedCB changedCB) : mSelectedTabChangedCB(std::move(changedCB)), mGap(gap) {}

void cKivoHTabGroup::CleanUp() {
    mTabs.clear();
    mSelectedTabChangedCB = nullptr;
    cKivoComponent::CleanUp();
}

void cKivoHTabGroup::Adopt(cKivoComponent& tab) {
    bool isFirst = mTabs.empty();
    mTabs.push_back(&tab);
    Add(ui::Ref<cKivoComponent>(&tab));
    tab.SetActive(isFirst);
    if (isFirst) tab.colour = cKivoConstants::ButtonColorTransforms(eKivoButtonState::ACTIVE);
    tab.SetCustomClickCB([this](cComponentData& data) { TabClicked(data); });
    tab.ComponentData = std::make_shared<cComponentData>();
    // Counted after the tab has joined the list, so the third one gets 2.
    tab.ComponentData->ButtonIndex = NumTabs() - 1;
    tab.IsToggle = tab.InTabGroup = true;
    Redraw();
}

cKivoComponent* cKivoHTabGroup::GetTab(int index) const {
    return index >= 0 && index < NumTabs() ? mTabs[std::size_t(index)].get() : nullptr;
}

void cKivoHTabGroup::ChangeSelectedTab(int index) {
    ui::Ref<cKivoComponent> tab = GetTab(index);
    if (!tab) throw cGameError("index " + std::to_string(index) + " is out of range 0-" + std::to_string(NumTabs()));
    if (tab->Active()) TabClicked(*tab->ComponentData);
    else tab->ChangeToggleState(true);
}

void cKivoHTabGroup::TabClicked(cComponentData& data) {
    int index = data.ButtonIndex;
    bool isActive = GetTab(index)->Active();
    // A copy, since the callback may clean this group up, which clears the member while the
    // function still runs.
    auto changed = isActive && !AllowSelectedTabClickCallbacks ? nullptr : mSelectedTabChangedCB;
    if (changed) changed(index, isActive ? index : mActiveIndex);
    // After a clean-up mTabs is empty, and GetTab below would return null.
    if (isActive || CleanedUp()) return;
    cKivoComponent& before = *GetTab(mActiveIndex);
    before.SetActive(false);
    before.ComponentData->Active = false;
    mActiveIndex = index;                               // the tab itself turns active once this has returned
}

void cKivoHTabGroup::Redraw() {
    mWidth = 0;
    double next = 0;
    for (auto& tab : mTabs) {
        tab->x = next;
        next += tab->Width() + mGap;
        mWidth += tab->Width();
        mHeight = std::max(mHeight, tab->Height());
    }
    // Gaps lie only between tabs: three of width 50 with a gap of 10 make 170.
    if (!mTabs.empty()) mWidth += mGap * (NumTabs() - 1);
    cKivoComponent::Redraw();
}

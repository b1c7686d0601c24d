#pragma once
#include "cKivoComponent.h"

// A row of toggles of which exactly one is active: the first, until another is chosen.
class cKivoHTabGroup : public cKivoComponent {
public:
    using cChangedCB = std::function<void(int newIndex, int oldIndex)>;     // the old tab is still active then
    explicit cKivoHTabGroup(double gap = 0, cChangedCB changedCB = nullptr);
    std::string_view ClassName() const override { return "cKivoHTabGroup"; }
    void CleanUp() override;
    void Redraw() override;
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }  // of the highest tab there ever was

    template <class P> P AddButton(P tab) {
        Adopt(*tab);
        return tab;
    }
    void ChangeSelectedTab(int index);                  // as a tap on it would
    void SetGap(double gap) { mGap = gap, Redraw(); }
    cKivoComponent* GetTab(int index) const;            // null where there is none
    int ActiveIndex() const { return mActiveIndex; }
    int NumTabs() const { return int(mTabs.size()); }
    bool AllowSelectedTabClickCallbacks = false;        // then a tap on the active tab is reported too, as (index, index)

private:
    void Adopt(cKivoComponent& tab);
    void TabClicked(cComponentData&);

    std::vector<ui::Ref<cKivoComponent>> mTabs;
    cChangedCB mSelectedTabChangedCB;
    double mGap, mWidth = 0, mHeight = 0;
    int mActiveIndex = 0;
};

#pragma once
#include "rdrFriendListEntry.h"

// The portal's friends in the order of their names, to be ticked, and below them how many are. Rows are drawn as they come
// into view, so the list may be long.
class cmpFriendList : public cKivoContainer {
public:
    using cChangedCB = std::function<void(int selected)>;
    using cFilter = std::function<bool(const cPortalPlayer&)>;
    static constexpr double WIDTH = 367;
    cmpFriendList(const cPortalPlayers& friends, int rows, double height, double labelY, cChangedCB changedCB, cFilter filter = nullptr);
    std::string_view ClassName() const override { return "cmpFriendList"; }
    void Refresh();                                     // the filter lets others pass now
    void SelectAll();                                   // that are shown
    cPortalPlayers Selected() const;                    // also those not shown, in the portal's order

private:
    static constexpr double LABEL_HEIGHT = 28;
    void Renumber();
    void UpdateRows();
    void ShowSelection();

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoSmoothGrid> mGrid;
    ui::Ref<cKivoLabel> mLabel;
    cChangedCB mChangedCB;
};

#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "portal/cPortalInst.h"
#include "rdrKivoBase.h"

class rdrFriendListEntry;

struct rFriendListEntryData : rKivoBase {
    rFriendListEntryData(int row, std::shared_ptr<cPortalPlayer> player, std::function<void(rdrFriendListEntry&)> selectedCB)
        : RowIndex(row), FriendData(std::move(player)), SelectedCB(std::move(selectedCB)) {}
    int RowIndex;                                       // among those that are shown
    std::shared_ptr<cPortalPlayer> FriendData;
    std::function<void(rdrFriendListEntry&)> SelectedCB;        // the player has put a tick, or taken it away
    bool Selected = false;
};

// One of the portal's friends, with a box to tick.
class rdrFriendListEntry : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 367, RDR_HEIGHT = 31;
    explicit rdrFriendListEntry(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrFriendListEntry"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;
    void Update();                                      // after a change in the row
    bool Selected() const { return mFriend->Selected; }
    void SetSelected(bool);

private:
    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rFriendListEntryData> mFriend;
    ui::Ref<cKivoRectangle> mBand, mBox;
    ui::Ref<cKivoImage> mTick;
    ui::Ref<cKivoLabel> mName;
};

#pragma once
#include "cFreeGiftInst.h"
#include "cmpFriendList.h"
#include "cmpPortalPopup.h"

// Who gets the gift that the player has chosen: any number of friends.
class cmpFriendSelectorPopup : public cmpPortalPopup {
public:
    cmpFriendSelectorPopup(int giftIndex, const cPortalPlayers& friends);
    std::string_view ClassName() const override { return "cmpFriendSelectorPopup"; }

private:
    void CreateGift();
    void CreateTab();
    void Send();

    const cFreeGiftInst mGift;                          // chance has picked the essence
    ui::Ref<cKivoImage> mSendButton;
    ui::Ref<cmpFriendList> mFriendList;
};

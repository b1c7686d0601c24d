#pragma once
#include "cKivoTextInput.h"
#include "cmpFriendList.h"
#include "cmpPortalPopup.h"

struct cFriendRewardDef;

// Invites friends who do not play yet, and shows what the player gets when they begin. It rises once the portal has said who
// his friends are.
class cmpFriendInvitePopup : public cmpPortalPopup {
public:
    cmpFriendInvitePopup();
    std::string_view ClassName() const override { return "cmpFriendInvitePopup"; }

private:
    void CreateControls();
    void CreateRewardContainer(int rung, const cFriendRewardDef&);
    void FriendsArrived(const cPortalPlayers& friends);
    void CreateMeter(int joined);
    void Invite();
    void Unanswered() override;

    ui::Ref<cKivoTextInput> mSearchBox;
    ui::Ref<cKivoImage> mInviteButton;
    ui::Ref<cmpFriendList> mFriendList;                 // none until then
};

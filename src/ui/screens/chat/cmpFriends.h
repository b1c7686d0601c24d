#pragma once
#include "frame/cQuorvansKivoFactory.h"

class rdrPlayer;
struct cFriendListEntry;

// The player's friends, those who are there first. A tap opens a friend's profile.
class cmpFriends : public cKivoContainer {
public:
    cmpFriends();
    std::string_view ClassName() const override { return "cmpFriends"; }

private:
    void CreateFriendList();                            // anew, after each change; the reader keeps his place
    ui::Ref<cKivoComponent> Heading(const std::string& text);
    ui::Ref<cKivoComponent> Rows(const std::vector<const cFriendListEntry*>& friends);
    void CreateInviteStrip();

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cQuorvansScrollView> mScrollView;
};

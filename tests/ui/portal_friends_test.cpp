// What the player does with friends that he has on the portal: gifts and invitations.
#include "cFreeGiftInst.h"
#include "cShopTest.h"
#include "popups/cmpFriendInvitePopup.h"
#include "popups/cmpFriendSelectorPopup.h"
#include "popups/cmpSendGiftPopup.h"
#include "portal/cPortalMgr.h"

namespace {

// Notes what it is asked, and answers when the test says so.
class cFriendlyPortal : public cPortalInst {
public:
    std::string LocalizePrice(int price) const override { return std::to_string(price); }
    bool HasSocialFeatures() const override { return true; }
    int InitialAppFriends() const override { return 1; }
    void SocialGetFriends(eFriendList list, std::function<void(const cPortalPlayers&)> callback) override { Asked = list, FriendsCB = callback; }
    void SocialSendGiftToFriends(const cSocialRequest& request, const cFreeGiftInst& gift, std::function<void()> callback) override {
        Note(request);
        Gift = gift.Type + " " + std::to_string(gift.Quantity);
        SentCB = callback;
    }
    void SocialInviteFriends(const cSocialRequest& request, std::function<void(bool)> callback) override { Note(request), InvitedCB = callback; }

    std::optional<eFriendList> Asked;
    std::function<void(const cPortalPlayers&)> FriendsCB;
    std::string Names, Message, Gift;
    std::function<void()> SentCB;
    std::function<void(bool)> InvitedCB;

private:
    void Note(const cSocialRequest& request) {
        Names.clear();
        for (const auto& each : request.Friends) Names += each->UserName + " ";
        Message = request.Message;
    }
};

cPortalPlayers players(const std::vector<std::string>& names, std::size_t whoPlay = 0) {
    cPortalPlayers all;
    for (const std::string& name : names) {
        all.push_back(std::make_shared<cPortalPlayer>());
        all.back()->UserName = name;
        all.back()->IsAppUser = all.size() <= whoPlay;
    }
    return all;
}
const std::vector<std::string> MANY{"SlyRaven301", "BoldHeron7", "BrightFox12", "CalmToad44", "CleverLynx3", "LuckyOtter9", "MerryOtter52", "QuickStag8",
                                    "SilentWolf21", "WildFalcon6", "YoungOwl5", "ZanyHare1"};

class PortalFriends : public cShopTest {
protected:
    PortalFriends() {
        auto made = std::make_unique<cFriendlyPortal>();
        Portal = made.get();
        cPortalMgr::GetInstance().Initialize("friendly", std::move(made));
    }
    ~PortalFriends() override { cPortalMgr::End(); }
    void EarnStars(int stars) {
        constexpr int FOR_EVER = -1, MOST = 8;
        for (const auto& [id, hero] : cGlobals::GameData->HeroDefs()) {
            if (player().GetTotalStarsEarned() < stars) player().HeroUnlock(id, FOR_EVER);
            for (int star = 1; star <= MOST && player().GetTotalStarsEarned() < stars; ++star) player().AddHeroAchievement(id, star);
        }
        ASSERT_EQ(player().GetTotalStarsEarned(), stars);
    }
    void Open(ui::Ref<cKivoComponent> popup) {
        Show(std::move(popup));
        Pass(.6);
    }
    void OpenInvitations(const cPortalPlayers& friends) {
        Open(ui::New<cmpFriendInvitePopup>());
        Portal->FriendsCB(friends);
        Pass(.6);
    }
    std::string Listed() {                              // names in view, ticked ones with a star
        std::string names;
        for (const auto& row : All<rdrFriendListEntry>(*app().stage))
            if (row->visible) names += static_cast<const rFriendListEntryData&>(*row->Data()).FriendData->UserName + (row->Selected() ? "* " : " ");
        return names;
    }
    bool IsOpen(std::string_view button) { return dynamic_cast<cKivoComponent&>(*app().stage->Find(button)).Enabled(); }
    cFriendlyPortal* Portal;
};

TEST_F(PortalFriends, GetAGiftThatThePlayerHasTheStarsFor) {
    EarnStars(59);
    Open(ui::New<cmpSendGiftPopup>());
    ExpectPicture("send_gift");
    Press("gift_7");                                    // 60 stars
    EXPECT_FALSE(Portal->Asked);
    Press("gift_4");
    EXPECT_EQ(Portal->Asked, cPortalInst::FRIEND_LIST_GIFTS);
    Press("gift_0");                                    // nothing can be tapped meanwhile
    Portal->FriendsCB(players(MANY));
    Portal->FriendsCB({});                              // the page answers twice
    Pass(.6);
    ASSERT_EQ(PopupClass(), "cmpFriendSelectorPopup");
    EXPECT_FALSE(IsOpen("send"));
    for (const char* row : {"friend_8", "friend_0", "friend_4"}) Press(row);
    ExpectPicture("choose_friends");
    Press("send");
    EXPECT_EQ(Portal->Names, "SlyRaven301 BoldHeron7 LuckyOtter9 ");
    EXPECT_EQ(Portal->Gift, "COINS 100");
    EXPECT_EQ(Portal->Message, "I am sending you 100 coins.");
    Portal->SentCB();
    Pass(.6);
    EXPECT_EQ(PopupClass(), "");
}

TEST_F(PortalFriends, AreTickedOneByOneOrAllTogether) {
    Open(ui::New<cmpFriendSelectorPopup>(0, players({"adam", "Zoe", "Bob", "\uFF21nn", "\U0001F98AFox"})));
    EXPECT_EQ(Listed(), "Bob Zoe adam \U0001F98AFox \uFF21nn ");
    for (const char* row : {"friend_0", "friend_1", "friend_2", "select_all", "friend_1"}) Press(row);
    EXPECT_EQ(Listed(), "Bob* Zoe adam* \U0001F98AFox* \uFF21nn* ");
    EXPECT_TRUE(IsOpen("send"));
    for (const char* row : {"friend_0", "friend_2", "friend_3", "friend_4"}) Press(row);
    EXPECT_FALSE(IsOpen("send"));
}

TEST_F(PortalFriends, AreInvitedAndCounted) {
    Open(ui::New<cmpFriendInvitePopup>());
    EXPECT_EQ(Portal->Asked, cPortalInst::FRIEND_LIST_INVITABLE);
    std::vector<std::string> names{"Ada", "Ben", "Cleo", "Dora"};
    names.insert(names.end(), MANY.begin(), MANY.end());
    Portal->FriendsCB(players(names, 4));               // of whom one played when the player began
    Pass(.6);
    for (const char* row : {"friend_1", "friend_3"}) Press(row);
    ExpectPicture("invite_friends");
    Press("search");
    app().stage->Type("OTTER");
    EXPECT_EQ(Listed(), "LuckyOtter9 MerryOtter52 ");
    Press("select_all");
    Press("search");
    for (const int key : {ui::key::BACKSPACE, ui::key::DELETE})         // from wherever the caret is
        for (int letter = 0; letter < 5; ++letter) app().stage->Key(key);
    Press("invite");
    EXPECT_EQ(Portal->Names, "BrightFox12 CleverLynx3 LuckyOtter9 MerryOtter52 ");
    Portal->InvitedCB(false);                           // the player thinks better of it, then not
    Press("friend_1");
    Press("invite");
    EXPECT_EQ(Portal->Names, "CleverLynx3 LuckyOtter9 MerryOtter52 ");
    Portal->InvitedCB(true);
    Pass(.6);
    EXPECT_EQ(PopupClass(), "");
}

TEST_F(PortalFriends, NeverKeepThePlayerWaitingForEver) {
    const auto wait = [&](const char* button) {
        if (*button) Press(button);
        Pass(8);
        Press("close");
        Pass(.6);
        EXPECT_NE(PopupClass(), "") << button;
        Pass(2);
    };
    Open(ui::New<cmpFriendInvitePopup>());
    wait("");                                           // and closes by itself
    EXPECT_EQ(PopupClass(), "");

    const auto leave = [&] {
        Press("close");
        Pass(.6);
        EXPECT_EQ(PopupClass(), "");
    };
    OpenInvitations(players(MANY));
    Press("friend_1");
    wait("invite");
    leave();
    Portal->InvitedCB(true);                            // too late
    Open(ui::New<cmpSendGiftPopup>());
    wait("gift_0");
    Press("gift_0");                                    // only the close button works
    leave();
    Open(ui::New<cmpFriendSelectorPopup>(0, players(MANY)));
    Press("friend_1");
    wait("send");
    leave();
}

}

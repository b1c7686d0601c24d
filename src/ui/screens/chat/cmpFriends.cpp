#include "cmpFriends.h"
#include "cmpSidebar.h"
#include "frame/shortcuts.h"
#include "popups/playerProfile.h"
#include "popups/rdrPlayer.h"
#include "portal/cPortalMgr.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cZoneFriendClient.h"

using Look = cQuorvansUiConstants;
using ui::Ref;

static cZoneFriendClient& client() { return server().ZoneFriendClient; }

cmpFriends::cmpFriends() : cKivoContainer(Scale(cmpSidebar::WIDTH), Scale(cmpSidebar::HEIGHT)) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    client().OnFriendAddedCB = client().OnFriendDataChangedCB = client().OnFriendOnlineStateChangedCB = Bind([this](const cFriendListEntry&) { CreateFriendList(); });
    client().OnFriendRemovedCB = Bind([this](int) { CreateFriendList(); });
    CreateFriendList();
    if (cPortalMgr::GetInstance().HasPortal() && cPortalMgr::GetInstance().Portal().CanInviteFriends()) CreateInviteStrip();
}

// ---- the list

Ref<cKivoComponent> cmpFriends::Heading(const std::string& text) {
    constexpr double GAP = 2, BREAK_SCALE = .8;
    const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER};
    return mUiFactory.CreateVGroup(0, 0, {mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(22), {.text = text}, centred),
                                          mUiFactory.CreateImage(0, 0, "page_break", {.bitmapDataScale = Scale(BREAK_SCALE)}, centred)}, Scale(GAP), centred);
}

Ref<cKivoComponent> cmpFriends::Rows(const std::vector<const cFriendListEntry*>& friends) {
    constexpr double GAP = 10;
    const auto clicked = [](rdrPlayer& row) {
        if (!popups().IsShowingPopup()) showPlayerProfile(static_cast<const rPlayerData&>(*row.Data()).PlayerInfo.PlayerId);
    };
    cKivoGroup::cElements rows;
    for (const cFriendListEntry* each : friends) {
        rows.push_back(ui::New<rdrPlayer>(cRendererArgs{.Data = std::make_shared<rPlayerData>(each->PlayerInfo, clicked)}));
        rows.back()->name = "friend_" + std::to_string(each->PlayerInfo.PlayerId);
    }
    return mUiFactory.CreateVGroup(0, 0, std::move(rows), Scale(GAP), {.hAlign = eKivoHAlign::CENTER});
}

void cmpFriends::CreateFriendList() {
    constexpr double VIEW_WIDTH = 325, ASIDE = -14, GAP = 2, ABOVE = 12, BELOW_HEADING = 4, BETWEEN = 26;
    const bool isIpad = cGlobals::IsIpad;
    const double place = mScrollView ? mScrollView->ScrollPosition() : 0;
    discard(mScrollView);
    std::vector<const cFriendListEntry*> online, offline;
    for (const auto& [id, entry] : client().FriendList()) (entry.IsOnline ? online : offline).push_back(&entry);
    const auto space = [](double height) { return ui::New<cKivoContainer>(Scale(VIEW_WIDTH), Scale(height)); };
    const auto list = mUiFactory.CreateVGroup(0, 0,
        {space(ABOVE), Heading(replaceFirst(L("friend_list_online_friends"), "[count]", std::to_string(online.size()))), space(BELOW_HEADING), Rows(online),
         space(BETWEEN), Heading(L("friend_list_offline_friends")), space(BELOW_HEADING), Rows(offline)}, Scale(GAP));
    mScrollView = mUiFactory.CreateQuorvansScrollview(Scale(30), Scale(isIpad ? 115 : 60), Scale(VIEW_WIDTH), Scale(isIpad ? 630 : 620), list,
                                                      {.sliderOffset = Scale(isIpad ? -5 : -15)});
    list->x = Scale(ASIDE);
    mScrollView->Scroll(place);
}

// ---- of portals that know more of the player's friends

void cmpFriends::CreateInviteStrip() {
    constexpr double STRIP_WIDTH = 340, STRIP_HEIGHT = 44, TEXT_WIDTH = 220;
    const auto strip = mUiFactory.AddComponent((Width() - Scale(STRIP_WIDTH)) / 2, Scale(cGlobals::IsIpad ? 52 : 702), ui::New<cKivoContainer>(Scale(STRIP_WIDTH), Scale(STRIP_HEIGHT)));
    strip->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKomika, Scale(20),
        {.maxTextWidth = int(Scale(TEXT_WIDTH)), .text = L("friend_list_invite_friends_text"), .verticalSpacing = Scale(-4)}, {.vAlign = eKivoVAlign::CENTER}));
    strip->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, Look::BUTTON_SIZE_44_110, [](cComponentData&) {
        cPortalMgr::GetInstance().Portal().ShowInviteFriendsPopup(false);
    }, L("friend_list_invite_friends_button"), {.fontSizeOverride = Scale(18)},
        {.hAlign = eKivoHAlign::RIGHT, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER}));
}

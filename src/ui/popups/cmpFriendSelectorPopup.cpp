#include "cmpFriendSelectorPopup.h"
#include "cDefDataMgr.h"
#include "cSocialDefs.h"
#include "frame/shortcuts.h"
#include "portal/cPortalMgr.h"

using Look = cQuorvansUiConstants;

static constexpr double CLOSING = .9, LIST_X = 248, LIST_Y = 112;

cmpFriendSelectorPopup::cmpFriendSelectorPopup(int giftIndex, const cPortalPlayers& friends)
    : cmpPortalPopup("social_friend_select", "friend_selector_popup_title"),
      mGift(cFreeGiftInst::GenerateFreeGiftInst(game().FreeGiftDefs()[std::size_t(giftIndex)])) {
    constexpr double OPENING = .45, LIST_HEIGHT = 310, LABEL_Y = 316;
    constexpr int ROWS = 10;
    const cKivoOptions pressed{.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER};
    CreateGift();
    CreateTab();
    mPanelFactory.CreateQuorvansButton(Scale(238), Scale(470), Look::BUTTON_SIZE_44_146, [this](cComponentData&) { mFriendList->SelectAll(); },
                                       L("friend_selector_popup_select_all_button"), {.fontSizeOverride = Scale(22)}, pressed)->name = "select_all";
    mSendButton = mPanelFactory.CreateQuorvansButton(Scale(392), Scale(462), Look::BUTTON_SIZE_60_235_GREEN, [this](cComponentData&) { Send(); },
                                                     L("friend_selector_popup_send_gift_button"), {.fontSizeOverride = Scale(28)}, pressed);
    mSendButton->name = "send";
    mFriendList = mPanelFactory.AddComponent(Scale(LIST_X), Scale(LIST_Y), ui::New<cmpFriendList>(friends, ROWS, LIST_HEIGHT, LABEL_Y, [this](int selected) {
        mSendButton->SetEnabled(selected > 0);
    }));
    mCloseSeconds = Look::POPUP_SLIDE_DOWN_SPEED * CLOSING;
    ShowPopupCB = [this] { Open(Look::POPUP_SLIDE_UP_SPEED * OPENING); };
}

void cmpFriendSelectorPopup::CreateGift() {
    constexpr double CENTRE_X = 131, CENTRE_Y = 242, ITEM = .8;
    std::string name, picture;
    double scale = ITEM;
    const std::string id = std::to_string(mGift.DefId);
    if (mGift.Type == cFreeGiftInst::TYPE_ENERGY) name = "gift_name_energy", picture = "header_energy", scale = 1;
    else if (mGift.Type == cFreeGiftInst::TYPE_COINS) name = "gift_name_gold", picture = "coin", scale = .4;
    else picture = toLower(mGift.Type) + "_" + id, name = picture + "_name";    // a stone or an essence
    mPanelFactory.CreateLabelIn({Scale(36), Scale(168), Scale(190), Scale(32)}, Look::LabelStyleBodyKelmScot, Scale(26),
                                {.text = L(name), .textAlign = ui::TextStyle::Centre});
    const auto image = mPanelFactory.CreateImage(0, 0, picture, {.bitmapDataScale = scale}, {.filters = std::vector{Look::DropShadow}});
    image->x = Scale(CENTRE_X) - image->Width() / 2;
    image->y = Scale(CENTRE_Y) - image->Height() / 2;
    mPanelFactory.CreateLabelIn({Scale(96), Scale(254), Scale(110), Scale(36)}, Look::LabelStyleHeaderKelmScot, Scale(30),
                                {.text = "x" + std::to_string(mGift.Quantity), .textAlign = ui::TextStyle::Right});
}

// The one tab. More of them would show parts of the list.
void cmpFriendSelectorPopup::CreateTab() {
    constexpr double HEIGHT = 38, TEXT = 18;
    const auto tab = mPanelFactory.CreateImageButton(Scale(LIST_X), Scale(LIST_Y - HEIGHT), "social_tab", {.bitmapFilter = Look::ColorFilterHighlighted},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    mPanelFactory.CreateLabelIn({tab->x, tab->y, tab->Width(), tab->Height()}, Look::LabelStyleHeaderKelmScot, Scale(TEXT),
                                {.text = L("friend_selector_popup_all_friends_tab"), .textAlign = ui::TextStyle::Centre}, {.mouseChildren = false, .mouseEnabled = false});
}

void cmpFriendSelectorPopup::Send() {
    static constexpr const char* MESSAGE = "friend_selector_popup_fb_popup_text";
    cPortalMgr::GetInstance().Portal().SocialSendGiftToFriends({.Title = L("friend_selector_popup_fb_popup_title"),
        .Message = replaceFirst(L(MESSAGE), "[gift]", mGift.Description()), .MessageLocToken = MESSAGE, .Friends = mFriendList->Selected()}, mGift,
        Await([this] { Close(mCloseSeconds); }));
}

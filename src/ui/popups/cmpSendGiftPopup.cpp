#include "cmpSendGiftPopup.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cSocialDefs.h"
#include "cmpFriendSelectorPopup.h"
#include "frame/shortcuts.h"
#include "portal/cPortalMgr.h"

using Look = cQuorvansUiConstants;

cmpSendGiftPopup::cmpSendGiftPopup() : cmpPortalPopup("gift_popup", "send_gift_popup_title") {
    constexpr double OPENING = .9;
    constexpr std::size_t MOST = 12;
    mPanelFactory.CreateLabelIn({Scale(60), Scale(70), Scale(570), Scale(28)}, Look::LabelStyleBodyKomika, Scale(20),
                                {.text = L("send_gift_popup_click_an_item_text"), .textAlign = ui::TextStyle::Centre});
    const auto& gifts = game().FreeGiftDefs();
    const int stars = player().GetTotalStarsEarned();
    for (std::size_t slot = 0; slot < std::min(std::size_t(gifts.size()), MOST); ++slot) CreateSlot(int(slot), gifts[slot], stars);
    ShowPopupCB = [this] { Open(Look::POPUP_SLIDE_UP_SPEED * OPENING); };
}

namespace {

struct cLook { std::string Name, Picture; double Scale = 1; std::vector<ui::Filter> Filters{cQuorvansUiConstants::DropShadow}; };

cLook lookOf(const cFreeGiftDef& gift) {
    constexpr double HEAP = .8;                         // of pictures made for larger places
    const auto essence = [&](const std::string& kind) {
        return cLook{L("gift_name_" + kind + "_essence"), "gift_essence_" + kind + (gift.Quantity == 1 ? "1" : "3"), HEAP};
    };
    if (gift.Type == "ENERGY") return {L("gift_name_energy"), "header_energy", 1.5};
    if (gift.Type == "COINS")
        return {L("gift_name_gold"), gift.Quantity <= 50 ? "gift_coin50" : gift.Quantity <= 100 ? "gift_coin100" : "gift_coin200", HEAP};
    if (gift.Type == "LIGHT_ESSENCE") return essence("light");
    if (gift.Type == "DARK_ESSENCE") return essence("dark");
    if (gift.Type != "STONE") throw cGameError("Unknown free gift type.", {{"type", gift.Type}});
    const std::string stone = "stone_" + std::to_string(gift.DefId);
    return {L(stone + "_name"), stone, .5, {cKivoConstants::GetTextOutlineFilter(), Look::DropShadow}};
}

}

void cmpSendGiftPopup::CreateSlot(int slot, const cFreeGiftDef& gift, int stars) {
    constexpr int COLUMNS = 4;
    constexpr double X = 42, Y = 105, COLUMN = 154, ROW = 179, WIDTH = 144, HEIGHT = 171, CORNER = 12;
    const double x = X + slot % COLUMNS * COLUMN, y = Y + slot / COLUMNS * ROW;
    const auto box = [&](double left, double top, double width, double height) { return ui::Rect{Scale(x + left), Scale(y + top), Scale(width), Scale(height)}; };
    const auto label = [&](ui::Rect place, const cKivoLabelStyleDef& style, double size, const std::string& text, ui::TextStyle::Align align = ui::TextStyle::Centre) {
        mPanelFactory.CreateLabelIn(place, style, Scale(size), {.text = text, .textAlign = align});
    };
    const auto picture = [&](double centreX, double centreY, const std::string& name, double scale, const std::vector<ui::Filter>& filters = {}) {
        const auto image = mPanelFactory.CreateImage(0, 0, name, {.bitmapDataScale = scale}, {.filters = filters, .mouseEnabled = false});
        image->x = Scale(x + centreX) - image->Width() / 2;
        image->y = Scale(y + centreY) - image->Height() / 2;
    };
    const bool isLocked = stars < gift.StarsRequired;
    const cLook look = lookOf(gift);
    if (isLocked)
        mPanelFactory.CreateRectangle(Scale(x), Scale(y), Scale(WIDTH), Scale(HEIGHT),
                                      {.ellipseHeight = Scale(2 * CORNER), .ellipseWidth = Scale(2 * CORNER), .fillAlpha = .45, .outlineThickness = 0});
    label(box(3, 4, 138, 26), isLocked ? Look::LabelStyleHeaderKelmScot : Look::LabelStyleBodyKelmScot, 20, look.Name);
    const auto button = mPanelFactory.CreateQuorvansButton(Scale(x + 17), Scale(y + 125), Look::BUTTON_SIZE_44_110_GREEN, [this, slot](cComponentData&) { GiftChosen(slot); },
        isLocked ? "" : L("send_gift_popup_send_button"), {.fontSizeOverride = Scale(22)},
        {.enabled = !isLocked, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "gift_" + std::to_string(slot)});
    if (isLocked) {
        picture(72, 59, "stars", 1);
        label(box(42, 42, 60, 36), Look::LabelStyleHeaderKelmScot, 26, std::to_string(gift.StarsRequired));
        label(box(22, 89, 100, 26), Look::LabelStyleHeaderKomika, 18, L("send_gift_popup_required_text"));
        picture(72, 147, "main_ladder_lock", .46);
    } else {
        picture(72, 71, look.Picture, look.Scale, look.Filters);
        label(box(79, 89, 58, 30), Look::LabelStyleHeaderKelmScot, 24, "x" + std::to_string(gift.Quantity), ui::TextStyle::Right);
    }
}

void cmpSendGiftPopup::GiftChosen(int giftIndex) {
    constexpr double HANDING_OVER = .5;
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    const auto handOver = [this, giftIndex](const cPortalPlayers& friends) {
        Close(Look::POPUP_SLIDE_DOWN_SPEED * HANDING_OVER, [giftIndex, friends] {
            popups().ShowGenericKivoComponentPopup(ui::New<cmpFriendSelectorPopup>(giftIndex, friends));
        }, 1);
    };
    cPortalInst& portal = cPortalMgr::GetInstance().Portal();
    if (portal.HasSocialFeatures()) portal.SocialGetFriends(cPortalInst::FRIEND_LIST_GIFTS, Await(handOver));
}

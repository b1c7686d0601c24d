#include "cmpConfirmLeaveGuildPopup.h"
#include "frame/shortcuts.h"
#include "guildColumns.h"

using namespace guild;

cmpConfirmLeaveGuildPopup::cmpConfirmLeaveGuildPopup(std::function<void()> leaveGuildCB) {
    constexpr double TEXT_Y = 100, TEXT_HEIGHT = 120, TEXT_WIDTH = 440;
    mBgImage = mUiFactory.CreateImage(0, mMainContainer->Height(), "popup_small", {}, {.hAlign = eKivoHAlign::CENTER});
    const auto write = [this](ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& key, int wrap) {
        mBgImage->AddChildComponent(mUiFactory.CreateLabelIn({Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size),
                                                             {.maxTextWidth = wrap, .text = L(key), .textAlign = ui::TextStyle::Centre}));
    };
    write({130, 14, 320, 46}, Look::LabelStyleGoldKelmScot, 30, "guild_leave_popup_title", 0);
    write({70, TEXT_Y, TEXT_WIDTH, TEXT_HEIGHT}, Look::LabelStyleBodyKomika, 24,
          room().Guild->Members.size() > 1 ? "guild_leave_popup_member_text" : "guild_leave_popup_disband_text", int(Scale(TEXT_WIDTH)));
    mBgImage->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(Scale(530), Scale(8), [this](cComponentData&) { Close(nullptr); }))->name = "close";
    const char* const key = "guild_leave_popup_leave_button";
    mBgImage->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(215), Scale(246), Look::BUTTON_SIZE_60_150_RED, [this, leaveGuildCB](cComponentData&) { Close(leaveGuildCB); },
        L(key), {.fontSizeOverride = Scale(26)}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .name = key}));
    ShowPopupCB = [this] { SlideIn(*mBgImage); };
}

void cmpConfirmLeaveGuildPopup::Close(std::function<void()> then) {
    SlideOut(*mBgImage, [then = std::move(then)] {
        popups().CloseGenericKivoComponentPopup();
        if (then) then();
    });
}

#include "cmpGuildHelpPopup.h"
#include "cUtils.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpGuildHelpPopup::cmpGuildHelpPopup() {
    const auto page = mUiFactory.CreateImage(0, mMainContainer->Height(), "guild_help", {}, {.hAlign = eKivoHAlign::CENTER, .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK});
    const auto write = [&](ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& key, bool wraps = false) {
        const auto label = mUiFactory.CreateLabelIn({Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size),
            {.maxTextWidth = wraps ? int(Scale(box.w)) : 0, .text = L("guild_help_popup_" + key), .textAlign = ui::TextStyle::Centre}, {.mouseChildren = false, .mouseEnabled = false});
        if (wraps) label->y = Scale(box.y);
        page->AddChildComponent(label);
    };
    write({194, 10, 400, 46}, Look::LabelStyleHeaderKelmScot, 36, "title");
    write({194, 70, 400, 44}, Look::LabelStyleGoldKelmScot, 34, "subtitle");
    write({289, 130, 210, 100}, Look::LabelStyleGoldKomika, 24, "message", true);
    const auto section = [&](double x, double y, const std::string& key) {
        write({x, y, 224, 30}, Look::LabelStyleGoldKomika, 24, key + "_title");
        write({x + 27, y + 30, 170, 70}, Look::LabelStyleBodyKomika, 20, key + "_message", true);
    };
    section(24, 228, "invite_friends");
    section(540, 228, "gain_honor");
    section(24, 420, "complete_quests");
    section(540, 420, "start_war");
    page->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24), {.text = ReplaceClickText(L("click_to_continue"))},
        {.bottom = Scale(32), .hAlign = eKivoHAlign::CENTER, .mouseEnabled = false, .vAlign = eKivoVAlign::BOTTOM}));
    page->name = "guild_help";
    page->SetIsButton(true);
    page->AllowMouseOverVisualChanges = false;
    page->SetCustomClickCB([this, page = page.get()](cComponentData&) {
        SlideOut(*page, [] {
            popups().GoOn();            // on the first visit others may wait behind it, such as the choice of a war deck
        });
    });
    ShowPopupCB = [this, page = page.get()] { SlideIn(*page); };
}

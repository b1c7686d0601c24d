/*
 * Shows the crafting help: a title, three explained pictures for stone, essence and card, and a
 * closing message. The texts are looked up by topic under one common key prefix and laid over the
 * panel's picture at fixed places. The okay button slides the panel out, closes the popup and then
 * tells the caller.
 */
#include "cmpCraftingHelpPopup.h"
#include "frame/cBoxLabel.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpCraftingHelpPopup::cmpCraftingHelpPopup(std::function<void()> closedCB)
    : mPanel(mUiFactory.CreateImage(0, mMainContainer->Height(), "crafting_popup", {}, {.hAlign = eKivoHAlign::CENTER})), mClosedCB(std::move(closedCB)) {
    // Makes the key from the topic, so "title" reads "crafting_help_popup_title". The options are
    // copied because their text is replaced; a text passed in them is lost.
    const auto write = [this](ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& topic, const cBoxLabelOptions& options = {}) {
        cBoxLabelOptions all = options;
        all.text = L("crafting_help_popup_" + topic);
        addText(*mPanel, {Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size), all);
    };
    write({184, 10, 420, 52}, Look::LabelStyleHeaderKelmScot, 36, "title");
    write({94, 96, 600, 44}, Look::LabelStyleGoldKelmScot, 30, "subtitle");
    const bool isSingleFont = cGlobals::UsesSingleFont();
    Explain("stone", 115, 140);
    // With the single font the second and third columns start further right, at 300 and 506
    // instead of 285 and 490.
    Explain("essence", isSingleFont ? 300 : 285, 170);
    Explain("card", isSingleFont ? 506 : 490, 170);
    write({209, 446, 470, 50}, Look::LabelStyleBodyKomika, 20, "message", {.lineSpacing = Scale(-4), .wraps = true});
    write({64, 486, 200, 34}, Look::LabelStyleGoldKomika, 24, "crafting_level");
    mPanel->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(319), Scale(500), Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) { Close(); },
        L("okay"), {}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay"}));
    ShowPopupCB = [this] { SlideIn(*mPanel); };
}

// Below its picture: what it is, and where it comes from or leads to.
void cmpCraftingHelpPopup::Explain(const std::string& ingredient, double x, double width) {
    const bool isSingleFont = cGlobals::UsesSingleFont();
    // The message begins at 301 + 30 = 331, or at 307 + 35 = 342 with the single font.
    const double top = isSingleFont ? 307 : 301, below = isSingleFont ? 35 : 30;
    const std::string key = "crafting_help_popup_" + ingredient;
    addText(*mPanel, {Scale(x), Scale(top), Scale(width), Scale(34)}, Look::LabelStyleGoldKomika, Scale(24), {.text = L(key + "_title")});
    addText(*mPanel, {Scale(x), Scale(top + below), Scale(width), Scale(90)}, Look::LabelStyleBodyKomika, Scale(20),
            {.lineSpacing = Scale(-6), .text = L(key + "_message"), .vAlign = eKivoVAlign::TOP, .wraps = true});
}

void cmpCraftingHelpPopup::Close() {
    SlideOut(*mPanel, [this] {
        const auto closedCB = mClosedCB;                // closing ends this popup
        popups().CloseGenericKivoComponentPopup();
        // The callback may be empty. It runs last, once the slide is over and the popup has been
        // told to close.
        if (closedCB) closedCB();
    });
}

/*
 * Turns a deck into a line of card ids and back, and shows a popup to copy or enter such a line.
 * The popup does not check what was typed: it hands the raw text to closedCB after closing, and
 * cardsFromText can then read it. textOfCards writes what the export button copies.
 */
#include "cmpImportDeckPopup.h"
#include "Clipboard.h"
#include "cDefDataMgr.h"
#include "frame/shortcuts.h"
#include <regex>

using Look = cQuorvansUiConstants;

std::string textOfCards(const std::vector<int>& cards) {
    std::string text;
    // The empty text marks the first card, which gets the bracket in place of a comma.
    for (const int card : cards) text += (text.empty() ? "[" : ",") + std::to_string(card);
    return text.empty() ? "[]" : text + "]";
}

std::optional<std::vector<int>> cardsFromText(const std::string& text) {
    // Takes 1 to 61 numbers of up to three digits, with either bracket left out if need be.
    // Blanks, a trailing comma or "[]" give none. Since the form is checked first, stoi below
    // meets only short numbers and cannot fail.
    static const std::regex FORM(R"(\[?([0-9]{1,3},){0,60}[0-9]{1,3}\]?)");
    if (!std::regex_match(text, FORM)) return std::nullopt;
    std::vector<int> cards;
    for (const std::string& id : split(trimmed(text, "[]"), ',')) cards.push_back(std::stoi(id));
    // One unknown card refuses the whole list. Order and duplicates are kept as typed.
    if (!std::ranges::all_of(cards, [](int card) { return game().CheckCardDefExists(card); })) return std::nullopt;
    return cards;
}

cmpImportDeckPopup::cmpImportDeckPopup(const std::vector<int>& cards, std::function<void(const std::string& text)> closedCB) : mClosedCB(std::move(closedCB)) {
    constexpr double DELAY = .1, SLIDES_OUT = .5;
    // More than the longest list that is read: 61 numbers of three digits, 60 commas and two
    // brackets make 245.
    constexpr int LONGEST = 500;
    mFrame = mUiFactory.CreateImage(0, 0, "popup_large", {}, {.hAlign = eKivoHAlign::CENTER});
    const double width = mFrame->Width() - Scale(180), height = mFrame->Height() - Scale(240);
    auto area = mFrame->AddChildComponent(mUiFactory.CreateRectangle(0, 0, width, height, {.fillColor = Look::COLOR_WHITE}, {.hAlign = eKivoHAlign::CENTER}));
    area->y = Scale(90);
    mText = area->AddChildComponent(ui::New<cKivoTextInput>("Komika", Scale(24), Look::COLOR_WHITE, cKivoTextInputOptions{
        .filters = {cKivoConstants::GetTextOutlineFilter()}, .height = height, .maxChars = LONGEST, .multiline = true, .restrict = "[]0-9,", .width = width}));
    const auto button = [&](const char* look, const std::string& text, double hCenter, const char* buttonName, std::function<void()> clicked) {
        return mFrame->AddChildComponent(mUiFactory.CreateQuorvansButton(0, 0, look, [clicked = std::move(clicked)](cComponentData&) { clicked(); }, text, {},
            {.bottom = Scale(50), .hAlign = eKivoHAlign::CENTER, .hCenter = Scale(hCenter), .mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK,
             .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = buttonName, .vAlign = eKivoVAlign::BOTTOM}));
    };
    // The text is made when the popup opens, so this copies the deck it was given, not what is
    // typed.
    button(Look::BUTTON_SIZE_44_146, "Export", -120, "export", [text = textOfCards(cards)] { ui::SetClipboard(text); });
    button(Look::BUTTON_SIZE_60_150_GREEN, L("battle_tip_popup_close_button"), 120, "import", [this] {
        // The text and the callback are taken out before the popup closes, as its members may not
        // be used afterwards. Emptying mClosedCB also lets it run only once.
        SlideOut(*mFrame, Bind([this] {
            const std::string typed = mText->Text();
            const auto closed = std::exchange(mClosedCB, nullptr);
            popups().CloseGenericKivoComponentPopup();
            if (closed) closed(typed);
        }), SLIDES_OUT);
    });
    // The frame waits below the lower edge until ShowPopupCB slides it in.
    mFrame->y = mMainContainer->Height();
    ShowPopupCB = [this] { SlideIn(*mFrame, Look::POPUP_SLIDE_UP_SPEED, DELAY); };
}

/*
 * Draws a framed panel once and afterwards changes only its rules text. ValidateDeck formats the
 * rules for a deck, shrinks the text until it fits the frame, and returns whether the deck keeps
 * them.
 */
#include "cmpDeckRulesPopup.h"
#include "cDeckRules.h"

using Look = cQuorvansUiConstants;

static constexpr double TEXT_TOP = 50, TEXT_WIDTH = 310;

cmpDeckRulesPopup::cmpDeckRulesPopup() : cKivoContainer(Scale(334), Scale(238)) {
    constexpr double POINTER = .9;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    auto pointer = factory.CreateImage(0, 0, "tutorial_textFrame_direction", {.bitmapDataScale = POINTER});
    // A scale of -1 flips the image to the other side of its origin, so the origin moves by the
    // image's own width and height to make up for it.
    pointer->x = Scale(12) + pointer->Width(), pointer->y = Scale(202) + pointer->Height();
    pointer->scaleX = pointer->scaleY = -1;
    factory.CreateImage(0, 0, "deck_rules_frame");
    factory.CreateLabelIn({Scale(20), Scale(12), Scale(294), Scale(34)}, Look::LabelStyleBodyKelmScot, Scale(24),
                          {.text = L("deck_manager_rules_popup_title"), .textAlign = ui::TextStyle::Centre});
    mRules = factory.CreateLabelWithStyle(Scale((334 - TEXT_WIDTH) / 2), Scale(TEXT_TOP), Look::LabelStyleBodyKomika, Scale(19),
                                          {.maxTextWidth = int(Scale(TEXT_WIDTH)), .textAlign = ui::TextStyle::Centre});
}

bool cmpDeckRulesPopup::ValidateDeck(const cDeckDef& deck, const cDeckRules* rules) {
    constexpr double HEIGHT = 146, LARGEST = 19, SMALLEST = 11, LINE = 30;
    if (!rules) return true;
    const std::string text = rules->GetFormattedRules(&deck);
    // Sizes run from 19 down to 11, and at 11 the text stays even if it is still too high. The
    // text is set again after each change of size.
    for (double size = LARGEST; size >= SMALLEST; --size) {            // a new size makes the text plain
        // Only the largest size gets extra space between lines: 30 - 1.25 * 19 = 6.25. Smaller
        // ones need the room.
        mRules->SetVerticalSpacing(Scale(size == LARGEST ? LINE - 1.25 * size : 0));
        mRules->SetFontSize(Scale(size));
        mRules->SetHtmlText(text);
        if (mRules->TextHeight() <= Scale(HEIGHT)) break;
    }
    return rules->IsDeckValid(deck).IsValid();
}

/*
 * Lays the names of a card and its faction over the card's picture, which is composed without
 * them. The constructor scales places and sizes once; Show may then be called again for other
 * cards. The card cache also uses it just to measure a name.
 */
#include "cCardNames.h"
#include "cCardCache.h"
#include "frame/cQuorvansUiConstants.h"
#include "texts.h"

using Look = cQuorvansUiConstants;

cCardNames::cCardNames(double scale, double nameSize, double factionSize)
    : cKivoContainer(cCardCache::CARD_WIDTH * scale, cCardCache::CARD_HEIGHT * scale), mNameSize(nameSize * scale) {
    constexpr double INSET = cCardCache::CARD_BORDER_SIZE + 2;
    pointer = pointerChildren = false;
    Name = Add(ui::New<cKivoLabel>("KelmScot", mNameSize, cKivoLabelOptions{
        .maxTextWidth = int(cCardCache::MAX_TITLE_TEXT_WIDTH * scale), .verticalSpacing = -8 * scale}));
    Name->x = Name->y = INSET * scale;
    Faction = Add(ui::New<cKivoLabel>("KelmScot", factionSize * scale));
    Faction->SetAlignmentProperties({.bottom = INSET * scale, .hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::BOTTOM});
}

void cCardNames::Show(const std::string& name, eQuorvans faction, bool isLimitedEdition) {
    // Back to full size first: the label may still be small from a longer name, and the lines have
    // to be counted at full size.
    Name->SetFontSize(mNameSize);
    Name->SetText(name);
    constexpr double SMALLER = .85;
    // Two lines fit; from three on, a size of 24 becomes 20.4.
    if (Name->NumberOfLines() > 2) Name->SetFontSize(mNameSize * SMALLER);
    Faction->SetText(L("quorvan_name_" + toLower(textOf(faction))));
    for (auto& label : {Name, Faction}) {
        label->SetColour(isLimitedEdition ? Look::COLOR_LIMITED_EDITION : Look::COLOR_WHITE);
        label->SetFilters({cKivoConstants::GetTextOutlineFilter(isLimitedEdition ? Look::COLOR_LIMITED_EDITION_OUTLINE : Look::COLOR_BLACK)});
    }
}

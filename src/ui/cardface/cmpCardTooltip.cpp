#include "cmpCardTooltip.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cKivoGroup.h"
#include "cKivoImage.h"
#include "cResourceMgr.h"
#include "cardParts.h"
#include "frame/cQuorvansUiConstants.h"

using Look = cQuorvansUiConstants;

cmpCardTooltip::cmpCardTooltip(int cardDefId, bool isDynamic, eTeam owner, bool isFoil, bool isLimitedEdition, bool isFlipped)
    : mIsLimitedEdition(isLimitedEdition) {
    const cCardDef& card = cGlobals::GameData->GetCardDef(cardDefId);
    constexpr double OVERLAP = 10;
    const bool hasTextLeft = isFlipped || (owner != eTeam::None && owner == cBattleMgr::OPPONENT_TEAM);
    auto frame = Add(cardPicture("tooltip_frame"));
    frame->y = HEIGHT - 2 - frame->Height();
    if (hasTextLeft) frame->scaleX = -1, frame->x = frame->Width();
    else frame->x = WIDTH - OVERLAP;
    mPanel = Add(ui::New<cKivoContainer>(WIDTH, HEIGHT));
    mPanel->x = hasTextLeft ? 0 : WIDTH - OVERLAP;

    auto layer = Add(ui::New<cKivoContainer>(WIDTH, HEIGHT));
    layer->x = hasTextLeft ? WIDTH - OVERLAP : 0;
    if (isDynamic) mDynamicCard = layer->Add(ui::New<cmpDynamicCard>(true, owner, eCardScale::CARD_SCALE_FULLSIZE));
    else mStaticCard = layer->Add(ui::New<cmpStaticCard>(cardDefId, eCardScale::CARD_SCALE_FULLSIZE, isFoil, isLimitedEdition));
    ShowText(card, nullptr);
}

void cmpCardTooltip::UpdateCreatureSlotTooltip(const cCreatureInst& creature) {
    if (!mDynamicCard) return;
    mDynamicCard->UpdateWithCreatureInst(creature, true);
    ShowText(creature.CreatureDef, &creature);
}

namespace {

// Lines of text on the frame, one below the other.
class cLines {
public:
    cLines(cKivoContainer& panel, double middle, double bodySize) : mPanel(panel), mMiddle(middle), mBodySize(bodySize) {}
    void Centred(const cKivoLabelStyleDef& style, const std::string& text, double size) {
        Add(style, text, size).SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .hCenter = mMiddle});
    }
    void Centred(const std::string& text) { Centred(Look::LabelStyleBodyKomika, text, mBodySize); }
    void Heading(const std::string& key) { Add(Look::LabelStyleHeaderKelmScot, L(key), HEADING_SIZE).x = Left(); }
    void Body(const std::string& text, double lineSpacing = 0) {
        Add(Look::LabelStyleBodyKomika, text, mBodySize, lineSpacing, int(mPanel.Width() - 2 * INSET)).x = Left();
    }
    void Gap() { mNext += INSET; }
    double Bottom() const { return mNext; }

private:
    static constexpr double INSET = 15;
    static constexpr int HEADING_SIZE = 16;
    double Left() const { return INSET + mMiddle / 2; }
    cKivoLabel& Add(const cKivoLabelStyleDef& style, const std::string& text, double size, double lineSpacing = 0, int wrapAt = 0) {
        auto label = mPanel.Add(ui::New<cKivoLabel>(style.FontName, size, cKivoLabelOptions{
            .filters = style.Filters, .fontColor = style.Color, .maxTextWidth = wrapAt, .text = text, .verticalSpacing = lineSpacing}));
        label->y = mNext;
        mNext += label->Height();
        return *label;
    }

    cKivoContainer& mPanel;
    const double mMiddle, mBodySize;
    double mNext = 20;
};

std::string describe(const cAbilityLevel& ability) {
    constexpr std::string_view VALUE = "[value]";
    const std::string name = toLower(textOf(ability.Ability));
    std::string text = L("ability_name_" + name) + " - " + L("ability_" + name);
    while (text.find(VALUE) != std::string::npos) text = replaceFirst(std::move(text), VALUE, std::to_string(ability.Level));
    return text;
}

void addAbilities(cLines& lines, const std::string& headingKey, const cAbilityLevels& abilities) {
    if (abilities.empty()) return;
    lines.Heading(headingKey);
    for (const cAbilityLevel& ability : abilities) lines.Body(describe(ability));
    lines.Gap();
}

void addDemigod(cLines& lines, int id) {
    const std::string key = "creature_card_tooltip_demigod_", card = "_" + std::to_string(id);
    lines.Heading(key + "tribute_title");
    lines.Body(L(key + "tribute_body" + card), -2);
    lines.Heading(key + "effect_title");
    for (const char* part : {"effects_body_1", "effects_body_2"}) lines.Body(L(key + part + card), -2);
    lines.Gap();
}

} // namespace

// The card covers a part of the panel, on either side.
double cmpCardTooltip::Middle() const { return mPanel->x > 0 ? 20 : -5; }

void cmpCardTooltip::ShowText(const cCardDef& card, const cCreatureInst* creature) {
    constexpr double LOWEST = 310, SMALLEST = 9;
    double size = cGlobals::UsesSingleFont() ? 19 : 16;
    while (WriteLines(card, creature, size) > LOWEST && size > SMALLEST) --size;
    ShowSet(card);
}

double cmpCardTooltip::WriteLines(const cCardDef& card, const cCreatureInst* creature, double bodySize) {
    for (auto& child : std::vector(mPanel->Children())) {
        child->Remove();
        child->CleanUp();
    }
    cLines lines(*mPanel, Middle(), bodySize);
    const std::string_view rarity = textOf(card.Token ? eRarities::TOKEN : card.Rarity);
    lines.Centred(Look::LabelStyleHeaderKelmScot, L("rarity_" + toLower(rarity)) + " " + L("cardtype_" + toLower(textOf(card.CardType))), 20);
    std::string subtypes;
    for (const std::string& subtype : *(creature ? creature->Subtypes : card.Subtypes)) subtypes += L("subtype_" + subtype) + " ";
    lines.Centred(subtypes);
    if (const auto* definition = dynamic_cast<const cCreatureCardDef*>(&card)) {
        if (definition->IsDemigod) addDemigod(lines, card.DefId);
        addAbilities(lines, "creature_card_tooltip_abilities", creature ? abilitiesOf(*creature, ALL_POSITIVE_ABILITIES) : abilitiesOf(*definition));
        if (creature) addAbilities(lines, "creature_card_tooltip_status_effects", abilitiesOf(*creature, ALL_STATUS_EFFECTS));
    }
    return lines.Bottom();
}

void cmpCardTooltip::ShowSet(const cCardDef& card) {
    const cExpansionDef* set = cGlobals::GameData->GetExpansionDefFromCardDef(card.DefId);
    if (!set) return;
    const std::string number = card.Expansion == "promo" ? "" : std::to_string(card.DisplayNumber) + "/" + std::to_string(set->NumCards);
    const cKivoLabelStyleDef gold{"KelmScot", Look::COLOR_LIMITED_EDITION, {cKivoConstants::GetTextOutlineFilter(Look::COLOR_LIMITED_EDITION_OUTLINE)}};
    const cKivoLabelStyleDef& style = mIsLimitedEdition ? gold : Look::LabelStyleHeaderKelmScot;
    const auto text = [&style](const std::string& words) {
        return ui::New<cKivoLabel>(style.FontName, 16, cKivoLabelOptions{.filters = style.Filters, .fontColor = style.Color, .text = words});
    };
    auto icon = ui::New<cKivoImage>(cResourceMgr::GetInstance().getBitmapAsset("set_icon_" + toLower(card.Expansion) + (mIsLimitedEdition ? "_gold" : "")));
    cKivoGroup::cElements parts{icon, text(number)};
    if (mIsLimitedEdition) {
        icon->scaleX = icon->scaleY = .75;
        parts.push_back(text(L("card_tooltip_limited_edition")));
    }
    for (auto& part : parts) part->SetVerticalAlignment(eKivoVAlign::CENTER);
    mPanel->AddChildComponent(ui::New<cKivoHGroup>(parts, 10))->SetAlignmentProperties(
        {.bottom = 12, .hAlign = eKivoHAlign::CENTER, .hCenter = Middle(), .vAlign = eKivoVAlign::BOTTOM});
}

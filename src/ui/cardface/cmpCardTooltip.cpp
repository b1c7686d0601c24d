#include "cmpCardTooltip.h"
#include "cBattleMgr.h"
#include "cDefDataMgr.h"
#include "cExpansionDef.h"
#include "cKivoGroup.h"
#include "cKivoImage.h"
#include "cResourceMgr.h"
#include "cardParts.h"
#include "frame/cQuorvansUiConstants.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpCardTooltip::cmpCardTooltip(int cardDefId, bool isDynamic, eTeam owner, bool isFoil, bool isLimitedEdition, bool isFlipped)
    : mIsLimitedEdition(isLimitedEdition) {
    const cCardDef& card = game().GetCardDef(cardDefId);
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
    cLines(ui::Node& panel, const ui::Rect& room, double bodySize) : mPanel(panel), mRoom(room), mBodySize(bodySize), mNext(room.y) {}
    void Title(const std::string& text) { Centre(Add(Look::LabelStyleBodyKelmScot, text, TITLE_SIZE)); }
    void Subtitle(const std::string& text) { Centre(Add(Look::LabelStyleBodyKomika, text, mBodySize)); }
    void Heading(const std::string& key) { Add(Look::LabelStyleBodyKelmScot, L(key), HEADING_SIZE); }
    void Body(const std::string& text) { Add(Look::LabelStyleBodyKomika, text, mBodySize, int(mRoom.w)); }
    void Gap() { mNext += GAP; }
    bool Fit() const { return mNext <= mRoom.Bottom(); }

private:
    static constexpr double GAP = 15;
    static constexpr int HEADING_SIZE = 16, TITLE_SIZE = 20;
    void Centre(cKivoLabel& label) const { label.x = mRoom.x + (mRoom.w - label.Width()) / 2; }
    cKivoLabel& Add(const cKivoLabelStyleDef& style, const std::string& text, double size, int wrapAt = 0) {
        auto label = mPanel.Add(ui::New<cKivoLabel>(style.FontName, size, cKivoLabelOptions{
            .filters = style.Filters, .fontColor = style.Color, .maxTextWidth = wrapAt, .text = text}));
        label->x = mRoom.x, label->y = mNext;
        mNext += label->Height();
        return *label;
    }

    ui::Node& mPanel;
    const ui::Rect mRoom;
    const double mBodySize;
    double mNext;
};

std::string describe(eAbilities ability, const std::string& level) {
    constexpr std::string_view VALUE = "[value]";
    const std::string name = toLower(textOf(ability));
    std::string text = L("ability_name_" + name) + " - " + L("ability_" + name);
    while (text.find(VALUE) != std::string::npos) text = replaceFirst(std::move(text), VALUE, level);
    return text;
}

void addAbilities(cLines& lines, const std::string& headingKey, const cAbilityLevels& abilities) {
    if (abilities.empty()) return;
    lines.Heading(headingKey);
    for (const cAbilityLevel& ability : abilities) lines.Body(describe(ability.Ability, std::to_string(ability.Level)));
    lines.Gap();
}

// A keyword that the card gives to others or asks of them, if its text names it: "recycle 2", or "creatures with burn".
void addMentioned(cLines& lines, eAbilities ability, const std::string& text) {
    constexpr const char *DIGITS = "0123456789", *ANY_LEVEL = "X";
    const std::string word = toLower(L("ability_name_" + toLower(textOf(ability))));
    const auto isLetter = [&text](std::size_t at) { return at < text.size() && std::isalpha(static_cast<unsigned char>(text[at])); };
    std::size_t at = text.find(word);
    while (at != std::string::npos && (isLetter(at - 1) || isLetter(at + word.size()))) at = text.find(word, at + 1);
    if (at == std::string::npos) return;
    const std::string rest = text.substr(std::min(at + word.size() + 1, text.size())), level = rest.substr(0, rest.find_first_not_of(DIGITS));
    lines.Body(describe(ability, level.empty() ? ANY_LEVEL : level));
}

void addDemigod(cLines& lines, int id) {
    const std::string key = "creature_card_tooltip_demigod_", card = "_" + std::to_string(id);
    lines.Heading(key + "tribute_title");
    lines.Body(L(key + "tribute_body" + card));
    lines.Heading(key + "effect_title");
    for (const char* part : {"effects_body_1", "effects_body_2"}) lines.Body(L(key + part + card));
    lines.Gap();
}

} // namespace

// The card covers a part of the panel, on either side.
ui::Rect cmpCardTooltip::TextRoom() const {
    constexpr double TOP = 20, HIGH = 286;
    return mPanel->x > 0 ? ui::Rect{30, TOP, 230, HIGH} : ui::Rect{20, TOP, 216, HIGH};
}

void cmpCardTooltip::ShowText(const cCardDef& card, const cCreatureInst* creature) {
    constexpr double SMALLEST = 9;
    double size = cGlobals::UsesSingleFont() ? 19 : 16;
    if (creature || !WriteLines(card, creature, size, true))
        while (!WriteLines(card, creature, size) && size > SMALLEST) --size;
    ShowSet(card);
}

bool cmpCardTooltip::WriteLines(const cCardDef& card, const cCreatureInst* creature, double bodySize, bool explainsAll) {
    for (auto& child : std::vector(mPanel->Children())) {
        child->Remove();
        child->CleanUp();
    }
    cLines lines(*mPanel, TextRoom(), bodySize);
    const std::string_view rarity = textOf(card.Token ? eRarities::TOKEN : card.Rarity);
    lines.Title(L("rarity_" + toLower(rarity)) + " " + L("cardtype_" + toLower(textOf(card.CardType))));
    std::string subtypes;
    for (const std::string& subtype : *(creature ? creature->Subtypes : card.Subtypes)) subtypes += L("subtype_" + subtype) + " ";
    lines.Subtitle(subtypes);
    const auto* definition = dynamic_cast<const cCreatureCardDef*>(&card);
    if (definition) {
        if (definition->IsDemigod) addDemigod(lines, card.DefId);
        addAbilities(lines, "creature_card_tooltip_abilities", creature ? abilitiesOf(*creature, ALL_POSITIVE_ABILITIES) : abilitiesOf(*definition));
        if (creature) addAbilities(lines, "creature_card_tooltip_status_effects", abilitiesOf(*creature, ALL_STATUS_EFFECTS));
    }
    if (!explainsAll) return lines.Fit();
    const std::string text = card.DescriptionLocalized();
    const auto explain = [&](eAbilities ability) {
        if (!definition || definition->Abilities[std::size_t(ability)] <= 0) addMentioned(lines, ability, text);
    };
    std::ranges::for_each(ALL_POSITIVE_ABILITIES, explain);
    std::ranges::for_each(ALL_STATUS_EFFECTS, explain);
    return lines.Fit();
}

void cmpCardTooltip::ShowSet(const cCardDef& card) {
    const cExpansionDef* set = game().GetExpansionDefFromCardDef(card.DefId);
    if (!set) return;
    const std::string number = card.Expansion == "promo" ? "" : std::to_string(card.DisplayNumber) + "/" + std::to_string(set->NumCards);
    const cKivoLabelStyleDef gold{"KelmScot", Look::COLOR_LIMITED_EDITION, {cKivoConstants::GetTextOutlineFilter(Look::COLOR_LIMITED_EDITION_OUTLINE)}};
    const cKivoLabelStyleDef& style = mIsLimitedEdition ? gold : Look::LabelStyleBodyKelmScot;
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
    const ui::Rect room = TextRoom();
    mPanel->AddChildComponent(ui::New<cKivoHGroup>(parts, 10))->SetAlignmentProperties(
        {.bottom = 16, .hAlign = eKivoHAlign::CENTER, .hCenter = room.x + (room.w - WIDTH) / 2, .vAlign = eKivoVAlign::BOTTOM});
}

void placeCardTooltip(cKivoComponent& owner, eKivoHAlign edge) {
    constexpr double TOP = 122;
    owner.SetTooltipDelay(Look::TOOLTIP_CARD_DELAY);
    owner.ForceTooltipPosition(edge == eKivoHAlign::LEFT ? 0 : cConstants::GAME_WIDTH - cmpCardTooltip::CMP_WIDTH, TOP);
}

void explainCard(cKivoComponent& owner, int cardDefId) {
    owner.SetTooltipFunction([&owner, cardDefId] {
        if (!owner.Tooltip()) owner.SetTooltip(ui::New<cmpCardTooltip>(cardDefId));
    });
}

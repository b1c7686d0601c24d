#include "cCardCache.h"
#include "App.h"
#include "Painter.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cResourceMgr.h"
#include "cardParts.h"
#include <chrono>

namespace {

constexpr double WIDTH = cCardCache::CARD_WIDTH, HEIGHT = cCardCache::CARD_HEIGHT, BORDER = cCardCache::CARD_BORDER_SIZE;
constexpr int FADE_ALPHA = 0x88;

std::string metalOf(eRarities rarity) {
    constexpr std::array metals{"_black", "_bronze", "_silver", "_gold", "_purple", "_orange"};
    const auto place = std::size_t(int(rarity) + 1);
    return place < metals.size() ? metals[place] : "";
}

enum class eSide { LEFT, RIGHT, MIDDLE };

// Where a picture of the frame stands: at a side of the card, moved towards its middle, or from the card's lower edge up.
void add(ui::Node& card, const std::string& image, eSide side, double inwards, double y, bool fromFoot = false) {
    auto picture = card.Add(cardPicture(image));
    const double rest = WIDTH - picture->Width();
    picture->x = side == eSide::LEFT ? inwards : side == eSide::RIGHT ? rest - inwards : rest / 2;
    picture->y = fromFoot ? HEIGHT - picture->Height() - y : y;
}

void addRails(ui::Node& card, eRarities rarity, bool hasLeftPlate) {
    const std::string metal = metalOf(rarity);
    add(card, "frame_top" + metal, eSide::LEFT, 0, 0);
    const double top = card.Children().back()->Height();
    add(card, "frame_left" + metal, eSide::LEFT, 0, top);
    add(card, "frame_right" + metal, eSide::RIGHT, 0, top);
    add(card, "frame_bottom" + metal, eSide::LEFT, 0, 0, true);
    add(card, "frame_topright" + metal, eSide::RIGHT, 0, 0);
    add(card, "frame_bottomright" + metal, eSide::RIGHT, 0, 0, true);
    if (hasLeftPlate) add(card, "frame_bottomleft" + metal, eSide::LEFT, 0, 0, true);
}

void addFade(ui::Node& card, double height, bool atTop) {
    auto fade = card.Add(ui::New<ui::Picture>(cardFade(height, atTop, FADE_ALPHA)));
    fade->x = BORDER, fade->scaleX = WIDTH - 2 * BORDER;
    if (!atTop) fade->y = HEIGHT - height;
}

void addNumber(ui::Node& card, int value, eSide side, double inwards, double y) {
    auto number = card.Add(cardNumber());
    number->SetText(std::to_string(value));
    number->x = side == eSide::LEFT ? inwards : WIDTH - inwards - number->TextWidth();
    number->y = y;
}

ui::BitmapRef drawn(ui::Node& card) {
    auto image = std::make_shared<ui::Bitmap>(int(WIDTH), int(HEIGHT));
    ui::DrawInto(*image, card);
    card.CleanUp();
    return image;
}

void addNumbers(ui::Node& card, const cCardDef& def) {
    constexpr double STATS = HEIGHT - BORDER - 47, EDGE = 26;
    addNumber(card, def.ManaCost, eSide::RIGHT, BORDER + (def.ManaCost == 1 ? 5 : 2), 1);
    if (const auto* world = dynamic_cast<const cWorldCardDef*>(&def)) addNumber(card, world->TurnDuration, eSide::RIGHT, EDGE, STATS);
    const auto* creature = dynamic_cast<const cCreatureCardDef*>(&def);
    if (!creature) return;
    addNumber(card, creature->Attack, eSide::LEFT, 24, STATS);
    addNumber(card, creature->Health, eSide::RIGHT, EDGE, STATS);
    constexpr int IN_COLUMN = 6;
    for (int i = 0, shown = 0; i < ALL_ABILITIES; ++i) {
        const int level = creature->Abilities[std::size_t(i)];
        if (level <= 0) continue;
        auto icon = card.Add(abilityIcon(eAbilities(i), level));
        const double width = dynamic_cast<ui::Picture&>(*icon).image ? dynamic_cast<ui::Picture&>(*icon).image->Width() : 0;
        icon->x = WIDTH - width * (shown / IN_COLUMN + 1) - 10;
        icon->y = 55 + shown % IN_COLUMN * 31;
        ++shown;
    }
}

} // namespace

// ---- frames

ui::BitmapRef cCardCache::Frame(eCardType type, eRarities rarity) {
    ui::BitmapRef& frame = mCardFrames[{type, rarity}];
    if (frame) return frame;
    auto card = ui::New<ui::Node>();
    addRails(*card, rarity, type == eCardType::CREATURE);
    add(*card, "mana", eSide::RIGHT, 1, 4);
    switch (type) {
        case eCardType::CREATURE:
            add(*card, "attack", eSide::LEFT, 3, 1, true);
            add(*card, "health", eSide::RIGHT, 4, 4, true);
            break;
        case eCardType::WORLD: add(*card, "rune", eSide::RIGHT, 4, 4, true); break;
        case eCardType::SPELL:
        case eCardType::GEAR: {
            constexpr double PLATE = 68;
            add(*card, type == eCardType::GEAR ? "gear" : "spell", eSide::RIGHT, 0, 4, true);
            auto& badge = *card->Children().back();
            badge.x = WIDTH - (PLATE + badge.Width()) / 2;
            break;
        }
        case eCardType::UNKNOWN: break;
    }
    return frame = drawn(*card);
}

// ---- cards

cCardCache::cArt cCardCache::FindArt(const cCardDef& card, const std::string& state) {
    cResourceMgr& assets = cResourceMgr::GetInstance();
    const std::string name = card.CardImage + state;
    const ui::BitmapRef image = card.DoesAssetExist() ? assets.getBitmapAsset(name) : nullptr;
    const bool isEmpty = image && image->w == 2 && image->h == 2;       // stands in for what was not drawn yet
    if (image && !isEmpty) return {image, ""};
    cArt art{assets.getBitmapAsset(std::string(cConstants::CARD_IMAGE_PLACEHOLDERS[std::size_t(card.CardType)])), ""};
    if (!card.DoesAssetExist()) return art;
    // Another print of a card lies in the folder of the first one, whose id its art names.
    const std::size_t number = card.CardImage.find('_') + 1;
    const cCardDef& owner = cGlobals::GameData->GetCardDef(std::atoi(card.CardImage.c_str() + number));
    art.Missing = "assets/loader/card_sets/" + toLower(owner.Expansion) + "/" + name + ".jpg";
    return art;
}

ui::BitmapRef cCardCache::GetStaticCardScaled(int defId, const std::string& state, const cLoadedCB& loadedCB, bool force) {
    return GetCard(eFace::STATIC, defId, state, loadedCB, force);
}

ui::BitmapRef cCardCache::GetScaledDynamicCard(int defId, const std::string& state, const cLoadedCB& loadedCB, bool force) {
    return GetCard(eFace::DYNAMIC, defId, state, loadedCB, force);
}

ui::BitmapRef cCardCache::GetCard(eFace face, int defId, const std::string& state, const cLoadedCB& loadedCB, bool force) {
    const cKey key{face, defId, state};
    const ui::BitmapRef known = force ? nullptr : mCards.Find(key);
    if (known) return known;
    const cCardDef& card = cGlobals::GameData->GetCardDef(defId);
    const cArt art = FindArt(card, state);
    ui::BitmapRef image = Compose(face, card, art.Image);
    if (art.Missing.empty() || !loadedCB) return mCards.Keep(key, image);
    cResourceMgr::GetInstance().LoadAssets({art.Missing}, loadedCB);    // may call back at once
    return image;
}

ui::BitmapRef cCardCache::Compose(eFace face, const cCardDef& def, const ui::BitmapRef& art) {
    auto card = ui::New<ui::Node>();
    auto picture = card->Add(ui::New<ui::Picture>(art));
    picture->x = (WIDTH - picture->Width()) / 2, picture->y = BORDER;

    cKivoLabel title("KelmScot", 22, {.maxTextWidth = MAX_TITLE_TEXT_WIDTH, .text = def.CardNameLocalized(), .verticalSpacing = -8});
    addFade(*card, titleFadeHeight(title), true);
    auto description = cardDescription();
    showDescription(*description, def.DescriptionLocalized());
    const double footHeight = description->TextHeight() < 10 ? 48 : description->TextHeight() + 60;
    addFade(*card, footHeight, false);
    description->x = BORDER, description->y = HEIGHT - footHeight;
    card->Add(description);

    card->Add(ui::New<ui::Picture>(Frame(def.CardType, def.Token ? eRarities::TOKEN : def.Rarity)));
    if (face == eFace::STATIC) addNumbers(*card, def);
    return drawn(*card);
}

void cCardCache::ClearCache() {
    mCards.Forget([](const cKey&) { return true; });
}

// ---- at the start

void cCardCache::CreateAllCards(cProgressCB progressCB) {
    auto cards = std::make_shared<std::vector<int>>();
    ComposeNextCards(cards, 0, std::move(progressCB));
}

void cCardCache::ComposeNextCards(std::shared_ptr<std::vector<int>> cards, std::size_t done, cProgressCB progressCB) {
    using cClock = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds SLICE(60);
    for (const auto start = cClock::now(); done < cards->size() && cClock::now() - start < SLICE; ++done)
        GetStaticCardScaled((*cards)[done]);
    if (progressCB) progressCB(int(done), int(cards->size()));
    if (done == cards->size()) {
        if (mInitFinishedCB) mInitFinishedCB();
        return;
    }
    ui::App::Current().time.After(.001, [this, cards, done, progressCB] { ComposeNextCards(cards, done, progressCB); });
}

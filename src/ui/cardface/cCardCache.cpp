/*
 * Builds pictures of cards and heroes as trees of nodes, has them drawn into bitmaps and keeps the
 * results. A request for a card looks in mCards first, then finds the art and lays fades, frame,
 * text and numbers over it. A card with a placeholder is handed out but not kept while its real
 * art can still be loaded, so the next request tries again. Frames are shared between cards and
 * live in maps of their own. At the start, the cards of the player's decks go the same way, in
 * slices of time.
 */
#include "cCardCache.h"
#include "frame/shortcuts.h"
#include "Painter.h"
#include "cCardNames.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cResourceMgr.h"
#include "cardParts.h"
#include <chrono>
#include <set>

namespace {

constexpr double WIDTH = cCardCache::CARD_WIDTH, HEIGHT = cCardCache::CARD_HEIGHT, BORDER = cCardCache::CARD_BORDER_SIZE;
constexpr int FADE_ALPHA = 0x88;

// Pictures of two by two pixels stand in for what has not been drawn yet.
bool isDrawn(const ui::BitmapRef& image) { return image && (image->w != 2 || image->h != 2); }
bool hasPicture(const std::string& name) { return isDrawn(cResourceMgr::GetInstance().getBitmapAsset(name)); }

std::string metalOf(eRarities rarity) {
    constexpr std::array metals{"_black", "_bronze", "_silver", "_gold", "_purple", "_orange"};
    // The shift by one lets -1 be the first entry: -1 gives "_black", 2 gives "_gold". Below -1
    // the cast yields a huge number, so both ends fall out of the range and give no suffix.
    const auto place = std::size_t(int(rarity) + 1);
    return place < metals.size() ? metals[place] : "";
}

enum class eSide { LEFT, RIGHT, MIDDLE };

// Where a picture of the frame stands: at a side of the card, moved towards its middle, or from the card's lower edge up.
ui::Picture& add(ui::Node& card, const std::string& image, eSide side, double inwards, double y, bool fromFoot = false) {
    auto picture = card.Add(cardPicture(image));
    // For a picture 56 wide, 200 are left: at the right side and 4 inwards it stands at x = 196.
    const double rest = WIDTH - picture->Width();
    picture->x = side == eSide::LEFT ? inwards : side == eSide::RIGHT ? rest - inwards : rest / 2;
    picture->y = fromFoot ? HEIGHT - picture->Height() - y : y;
    return *picture;
}

void addRails(ui::Node& card, eRarities rarity, bool hasLeftPlate) {
    const std::string metal = metalOf(rarity);
    // The side rails start right below the top one, so its height is needed first. The corner
    // pieces come last and lie over the rails.
    const double top = add(card, "frame_top" + metal, eSide::LEFT, 0, 0).Height();
    add(card, "frame_left" + metal, eSide::LEFT, 0, top);
    add(card, "frame_right" + metal, eSide::RIGHT, 0, top);
    add(card, "frame_bottom" + metal, eSide::LEFT, 0, 0, true);
    add(card, "frame_topright" + metal, eSide::RIGHT, 0, 0);
    add(card, "frame_bottomright" + metal, eSide::RIGHT, 0, 0, true);
    if (hasLeftPlate) add(card, "frame_bottomleft" + metal, eSide::LEFT, 0, 0, true);
}

void addFade(ui::Node& card, double height, bool atTop) {
    auto fade = card.Add(ui::New<ui::Picture>(cardFade(height, atTop, FADE_ALPHA)));
    // The strip is stretched to 256 - 18 = 238, the width between the borders, which takes it to
    // be one pixel wide.
    fade->x = BORDER, fade->scaleX = WIDTH - 2 * BORDER;
    if (!atTop) fade->y = HEIGHT - height;
}

void addNumber(ui::Node& card, int number, ui::Point middle, double size = NUMBER_SIZE) {
    showNumber(*card.Add(cardNumber()), number, middle, size);
}

// The tree is cleaned up here, so a caller must have finished with its nodes.
ui::BitmapRef drawn(ui::Node& card) {
    ui::BitmapRef image = ui::DrawLater(card, {WIDTH, HEIGHT});
    card.CleanUp();
    return image;
}

void addNumbers(ui::Node& card, const cCardDef& def) {
    addNumber(card, def.ManaCost, COST_AT);
    // A world's duration takes the spot of a creature's health; no card has both. Other kinds show
    // the cost alone.
    if (const auto* world = dynamic_cast<const cWorldCardDef*>(&def)) addNumber(card, world->TurnDuration, HEALTH_AT);
    const auto* creature = dynamic_cast<const cCreatureCardDef*>(&def);
    if (!creature) return;
    addNumber(card, creature->Attack, ATTACK_AT);
    addNumber(card, creature->Health, HEALTH_AT);
    addAbilityIcons(card, abilitiesOf(*creature), {WIDTH - ABILITY_ICON - 10, 55}, -ABILITY_ICON);
}

} // namespace

// ---- frames

ui::BitmapRef cCardCache::Frame(eCardType type, eRarities rarity) {
    // Creates an empty entry on the first request, which the last line fills. The reference stays
    // valid meanwhile, as a std::map does not move its entries.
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
            ui::Picture& badge = add(*card, type == eCardType::GEAR ? "gear" : "spell", eSide::RIGHT, 0, 4, true);
            // Centres the badge on a plate 68 wide at the right edge. A badge 40 wide gets x = 256
            // - 54 = 202, which leaves 14 on both sides.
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
    // Three outcomes: the art itself; a placeholder with an empty Missing, when the card has no
    // asset and waiting is pointless; or a placeholder with the path to load. Callers tell a final
    // picture from a passing one by Missing alone.
    const ui::BitmapRef image = card.DoesAssetExist() ? assets.getBitmapAsset(name) : nullptr;
    if (isDrawn(image)) return {image, ""};
    // The card type is the index, so the placeholders must follow the order of eCardType and cover
    // each type that gets here.
    cArt art{assets.getBitmapAsset(std::string(cConstants::CARD_IMAGE_PLACEHOLDERS[std::size_t(card.CardType)])), ""};
    if (!card.DoesAssetExist()) return art;
    // Another print of a card lies in the folder of the first one, whose id its art names.
    const std::size_t number = card.CardImage.find('_') + 1;
    // In "card_12" the underscore is at 4, so the id is read from 5 on and atoi gives 12, stopping
    // at the first character that is no digit. Without an underscore, npos + 1 wraps to 0 and the
    // name is read from its start.
    const cCardDef& owner = game().GetCardDef(std::atoi(card.CardImage.c_str() + number));
    art.Missing = "assets/loader/card_sets/" + toLower(owner.Expansion) + "/" + name + ".jpg";
    return art;
}

ui::BitmapRef cCardCache::GetStaticCardScaled(int defId, const std::string& state, const cLoadedCB& loadedCB) {
    return GetCard(eFace::STATIC, defId, state, loadedCB);
}

ui::BitmapRef cCardCache::GetScaledDynamicCard(int defId, const std::string& state, const cLoadedCB& loadedCB) {
    return GetCard(eFace::DYNAMIC, defId, state, loadedCB);
}

ui::BitmapRef cCardCache::GetCard(eFace face, int defId, const std::string& state, const cLoadedCB& loadedCB) {
    const cKey key{face, defId, state};
    if (ui::BitmapRef known = mCards.Find(key)) return known;
    const cCardDef& card = game().GetCardDef(defId);
    const cArt art = FindArt(card, state);
    ui::BitmapRef image = Compose(face, card, art.Image);
    // A placeholder must not be kept: the next request would find it in mCards and never look for
    // the loaded art.
    if (art.Missing.empty()) return mCards.Keep(key, image);
    // Only a caller with a callback starts a load; without one it just gets the placeholder.
    if (loadedCB) cResourceMgr::GetInstance().LoadAssets({art.Missing}, loadedCB);      // may call back at once
    return image;
}

ui::BitmapRef cCardCache::Compose(eFace face, const cCardDef& def, const ui::BitmapRef& art) {
    auto card = ui::New<ui::Node>();
    auto picture = card->Add(ui::New<ui::Picture>(art));
    picture->x = (WIDTH - picture->Width()) / 2, picture->y = BORDER;

    // The fade behind the title depends on the height of the name, so the name is set here at full
    // scale although it is not drawn.
    const auto names = ui::New<cCardNames>(1, 24, 18);  // only to be measured: they are laid over the picture
    names->Show(def.CardNameLocalized(), def.Quorvan);
    addFade(*card, nameFadeHeight(*names->Name), true);
    // Measured for its fade first, but added only after the frame, so that the text lies on top of
    // both.
    auto description = cardDescription();
    showDescription(*description, def.DescriptionLocalized());
    addFade(*card, descriptionFadeHeight(*description), false);

    // A token gets the token frame whatever its rarity says.
    card->Add(ui::New<ui::Picture>(Frame(def.CardType, def.Token ? eRarities::TOKEN : def.Rarity)));
    card->Add(description);
    if (face == eFace::STATIC) addNumbers(*card, def);
    return drawn(*card);
}

void cCardCache::ClearCache() {
    // Hero cards lie in the same cache and go too; the frames stay.
    mCards.Forget([](const cKey&) { return true; });
}

// ---- heroes

ui::BitmapRef cCardCache::GetStaticHeroCard(int heroId) {
    // Heroes and cards may share an id, so the face in the key keeps them apart.
    const cKey key{eFace::HERO, heroId, ""};
    const ui::BitmapRef known = mCards.Find(key);
    return known ? known : mCards.Keep(key, ComposeHero(game().GetHeroDef(heroId)));
}

ui::BitmapRef cCardCache::GetStaticHeroImage(int heroId, const cLoadedCB& loadedCB) {
    cResourceMgr& assets = cResourceMgr::GetInstance();
    const std::string name = "hero_" + std::to_string(heroId);
    // Portraits are not composed or put into mCards. The resource manager is asked each time, and
    // the placeholder is returned until it has the portrait.
    if (const ui::BitmapRef portrait = assets.getBitmapAsset(name)) return portrait;
    if (loadedCB) assets.LoadAssets({"assets/loader/heroes_dynamic/" + name + ".png"}, loadedCB);
    return assets.getBitmapAsset("placeholder_hero");
}

ui::BitmapRef cCardCache::HeroFrame(int tier) {
    ui::BitmapRef& frame = mHeroCardFrames[tier];
    if (frame) return frame;
    auto card = ui::New<ui::Node>();
    // The fades belong to the frame here, under the rails, so they are drawn once for each tier
    // and not for each hero.
    addFade(*card, LOW_FADE, true);
    addFade(*card, LOW_FADE, false);
    addRails(*card, eRarities(tier), true);             // silver, gold and purple
    add(*card, "mana", eSide::RIGHT, BORDER, 4, true);
    add(*card, "health", eSide::LEFT, BORDER, 1, true);
    return frame = drawn(*card);
}

ui::BitmapRef cCardCache::ComposeHero(const cHeroDef& hero) {
    constexpr int HIGHEST_TIER = 3;
    constexpr double FACTION_ICON = 43, ASIDE = -22, STATS = 42;
    const std::string faction = toLower(textOf(hero.Quorvan)), art = "hero_card_" + std::to_string(hero.DefId);
    auto card = ui::New<ui::Node>();
    add(*card, hasPicture(art) ? art : "hero_card_unknown", eSide::MIDDLE, 0, BORDER);
    addFade(*card, LOW_FADE, true);
    // A tier of 0 gets the frame of tier 1 and a tier of 5 that of tier 3, so there are at most
    // three hero frames.
    card->Add(ui::New<ui::Picture>(HeroFrame(std::clamp(hero.HeroTier, 1, HIGHEST_TIER))));
    card->Add(cardPicture("editor_" + faction + "_small", WIDTH - BORDER - FACTION_ICON, 5));

    auto name = card->Add(ui::New<cKivoLabel>("KelmScot", 26, cKivoLabelOptions{
        .filters = {cKivoConstants::GetTextOutlineFilter()}, .maxTextWidth = MAX_TITLE_TEXT_WIDTH, .text = hero.HeroName(),
        .textAlign = ui::TextStyle::Centre, .verticalSpacing = -8}));
    if (name->NumberOfLines() > 1) name->SetFontSize(21);
    // (256 - 190) / 2 - 22 = 11, so the name's box ends at 201, just short of the faction's icon
    // at 256 - 9 - 43 = 204.
    name->x = (WIDTH - MAX_TITLE_TEXT_WIDTH) / 2 + ASIDE, name->y = BORDER + 2;
    auto factionName = card->Add(cardNumber(18));
    factionName->SetText(L("quorvan_name_" + faction));
    // The width is known only once the text is set.
    factionName->x = (WIDTH - factionName->TextWidth()) / 2, factionName->y = HEIGHT - 34;
    factionName->alpha = .75;
    addNumber(*card, hero.Health, {BORDER + 39, 330}, STATS);
    addNumber(*card, hero.Mana, {WIDTH - BORDER - 25, 329}, STATS);
    return drawn(*card);
}

// ---- at the start

void cCardCache::CreateAllCards(const cProgressCB& progressCB) {
    auto walk = std::make_shared<cWalk>();
    walk->ProgressCB = progressCB;
    // A card in several decks is prepared once, at its first place. The slots are read until one
    // has no deck. Without player data the list stays empty, and the walk still reports 0 of 0 and
    // finishes.
    std::set<int> known;
    if (cGlobals::PlayerDataMgr)
        for (int slot = 0; const auto deck = player().GetDeckByIndex(slot); ++slot)
            for (const int card : deck->Deck)
                if (game().CheckCardDefExists(card) && known.insert(card).second) walk->Cards.push_back(card);
    // A short list may be done within this call, so the finishing callback can run before it
    // returns.
    PrepareNextCards(walk);
}

void cCardCache::PrepareNextCards(const std::shared_ptr<cWalk>& walk) {
    using cClock = std::chrono::steady_clock;
    constexpr std::chrono::milliseconds SLICE(60);
    const int all = int(walk->Cards.size());
    // The clock is read between cards, so a slow card may overrun the slice. Done lives in the
    // shared walk, and the next slice goes on from there.
    for (const auto start = cClock::now(); walk->Done < walk->Cards.size() && cClock::now() - start < SLICE; ++walk->Done)
        Prepare(walk->Cards[walk->Done]);
    if (walk->ProgressCB) walk->ProgressCB(int(walk->Done), all);
    // Waiting for the timer lets the program draw in between. The function holds the walk but only
    // a plain pointer to the cache, which must therefore outlive it.
    if (int(walk->Done) < all) timer().After(0, [this, walk] { PrepareNextCards(walk); });
    else if (mInitFinishedCB) mInitFinishedCB();
}

// Art that has to be fetched does not hold up the start.
void cCardCache::Prepare(int defId) {
    const cArt art = FindArt(game().GetCardDef(defId), "");
    // Called only to fill the cache. After a failed load nothing is kept, and a later request
    // looks for the art again. The finishing callback does not wait for these loads.
    if (art.Missing.empty()) GetStaticCardScaled(defId);
    else cResourceMgr::GetInstance().LoadAssets({art.Missing}, [this, defId](bool success) { if (success) GetStaticCardScaled(defId); });
}

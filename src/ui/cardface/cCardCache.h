// The pictures of cards and heroes, composed when they are first asked for.
#pragma once
#include "BitmapCache.h"
#include "cCardDef.h"
#include <functional>

struct cHeroDef;

class cCardCache {
public:
    static constexpr int CARD_WIDTH = 256, CARD_HEIGHT = 358, CARD_BORDER_SIZE = 9;
    static constexpr int MAX_DESCRIPTION_TEXT_WIDTH = CARD_WIDTH - 2 * CARD_BORDER_SIZE, MAX_TITLE_TEXT_WIDTH = 190;
    using cLoadedCB = std::function<void(bool success)>;
    using cProgressCB = std::function<void(int done, int all)>;

    explicit cCardCache(std::function<void()> initFinishedCB = nullptr) : mInitFinishedCB(std::move(initFinishedCB)) {}
    void CreateAllCards(const cProgressCB& progressCB); // those of the player's decks, a few in each frame; then calls back
    void ClearCache();                                  // widgets keep what they show until they ask again

    // Whole cards, but for their name and their faction's name: `cCardNames` lies over them. State "b" is the alternate
    // art. While the art is on its way, a placeholder takes its place, and the callback says when to ask again.
    ui::BitmapRef GetStaticCardScaled(int defId, const std::string& state = "", const cLoadedCB& loadedCB = nullptr);
    ui::BitmapRef GetScaledDynamicCard(int defId, const std::string& state = "", const cLoadedCB& loadedCB = nullptr);    // no numbers, no icons
    ui::BitmapRef GetCardFrame(const cCardDef& card) { return Frame(card.CardType, card.Rarity); }

    ui::BitmapRef GetStaticHeroCard(int heroId);        // with its name
    bool CheckStaticHeroCardExists(int heroId) { return bool(mCards.Find({eFace::HERO, heroId, ""})); }
    static ui::BitmapRef GetStaticHeroImage(int heroId, const cLoadedCB& loadedCB = nullptr);   // the portrait, loaded likewise

    struct cArt {
        ui::BitmapRef Image;                            // or the placeholder of the card's kind
        std::string Missing;                            // what to load then; empty where there is nothing to be had
    };
    static cArt FindArt(const cCardDef& card, const std::string& state);

private:
    enum class eFace { STATIC, DYNAMIC, HERO };
    using cKey = std::tuple<eFace, int, std::string>;   // with the id and the state
    struct cWalk {
        std::vector<int> Cards;
        std::size_t Done = 0;
        cProgressCB ProgressCB;
    };

    ui::BitmapRef GetCard(eFace face, int defId, const std::string& state, const cLoadedCB& loadedCB);
    ui::BitmapRef Compose(eFace face, const cCardDef& card, const ui::BitmapRef& art);
    ui::BitmapRef ComposeHero(const cHeroDef& hero);
    ui::BitmapRef Frame(eCardType type, eRarities rarity);
    ui::BitmapRef HeroFrame(int tier);
    void Prepare(int defId);
    void PrepareNextCards(const std::shared_ptr<cWalk>& walk);

    std::function<void()> mInitFinishedCB;
    std::map<std::pair<eCardType, eRarities>, ui::BitmapRef> mCardFrames;
    std::map<int, ui::BitmapRef> mHeroCardFrames;       // by tier
    ui::BitmapCache<cKey> mCards{std::size_t{16} << 20};
};

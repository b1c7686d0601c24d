#pragma once
#include "frame/cmpPopup.h"

// Base of popups in which cards fly out of what has been slashed open. The player's choice goes to whoever has opened it,
// who also closes it: buying another one may still need what lies here.
class cmpCardReveal : public cmpPopup {
public:
    static constexpr const char *CLOSED_CLOSE = "CLOSE", *CLOSED_BUY_COIN = "BUY_COIN", *CLOSED_BUY_PREMIUM = "BUY_PREMIUM";
    using cClosedCB = std::function<void(const std::string& reason)>;

protected:
    explicit cmpCardReveal(cClosedCB closedCB);
    void AddCard(int card, double scale, bool isLimitedEdition, ui::Point middle);      // shown where they were added first
    void AddTile(const ui::Ref<cKivoComponent>& tile, ui::Point middle);                // from the middle of the game
    double Reveal();                                    // seconds until the last one has landed
    void Report(const std::string& reason);             // the first one counts
    void SlideAway();                                   // then it is closed

    ui::Ref<cKivoImage> mSlash, mCloseButton;           // hidden
private:
    struct cTile { ui::Ref<cKivoComponent> Component; ui::Point Place; };
    std::vector<cTile> mTiles;
    cClosedCB mCloseCB;
};

#pragma once
#include "cmpHeroSpeechBubble.h"
#include "frame/cmpPopup.h"

// Base of the map's popups: a panel, and above it perhaps somebody who speaks. Both rise from below the game, and his bubble
// unfolds before the panel has come to rest.
class cmpCampaignPopup : public cmpPopup {
protected:
    struct cRise {
        double SecondsAlone;                            // for a panel without anybody above it
        ui::Easing EaseAlone;
        double BubbleAbove;                             // from his upper edge to the panel's
        double LowerWithBubble = 0;                     // to leave room for him
    };
    explicit cmpCampaignPopup(cRise rise) : mRise(std::move(rise)) {}
    void PlaceBelow(ui::Ref<cKivoComponent> panel, ui::Ref<cmpHeroSpeechBubble> bubble);       // or no bubble
    void SlideAway(std::function<void()> then);

private:
    void Rise();

    const cRise mRise;
    ui::Ref<cKivoComponent> mPanel;
    ui::Ref<cmpHeroSpeechBubble> mHeroSpeechBubble;
};

#pragma once
#include "cmpSocialCheckBoxPostToWall.h"
#include "frame/cmpPopup.h"

class cmpStaticCard;

struct cRewardCardsPopupData {
    std::vector<int> CardDefIds;
    int DeckIndex = -1;                                 // of the player's deck that he may change at once
    bool ShowOkayButton = true, ShowEditDeckButton = true, ShowCloseButton = true;
    std::string TitleTextOverride, MessageTextOverride;
    bool TutorialWaitForPopupClosed = false;            // then the deck's button only closes it: the tutorial goes on from there
};

// Shows cards that the player has just got.
class cmpRewardCardsPopup : public cmpPopup {
public:
    explicit cmpRewardCardsPopup(cRewardCardsPopupData data);
    std::string_view ClassName() const override { return "cmpRewardCardsPopup"; }

private:
    void AddButtons();
    void Show();
    void Arrived();                                     // in the middle of the screen
    void SlideAway(bool posts);
    void EditDeck();

    const cRewardCardsPopupData mData;
    ui::Ref<cKivoImage> mPanel;
    ui::Ref<cKivoContainer> mCardArea;
    ui::Ref<cKivoVGroup> mColumn;
    std::vector<ui::Ref<cmpStaticCard>> mCards;
    ui::Ref<cmpSocialCheckBoxPostToWall> mPostToWall;   // none where the portal has no walls
};

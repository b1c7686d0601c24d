#pragma once
#include "cmpSocialCheckBoxPostToWall.h"
#include "frame/cmpPopup.h"

struct cRewardCardsPopupData {
    std::vector<int> CardDefIds;
    int DeckIndex = -1;                                 // of the player's deck that he may change at once
    bool ShowOkayButton = true, ShowEditDeckButton = true, ShowCloseButton = true;
    std::string TitleTextOverride, MessageTextOverride;
    // Of a tutorial that waits for the popup: once it stands in its place, and once it is closed. Then no editor opens.
    std::function<void()> ShownCB, ClosedCB;
};

// Shows cards that the player has just got.
class cmpRewardCardsPopup : public cmpPopup {
public:
    static constexpr ui::Point EDIT_DECK_BUTTON{437, 540};              // on the screen, where a tutorial points

    explicit cmpRewardCardsPopup(cRewardCardsPopupData data);
    std::string_view ClassName() const override { return "cmpRewardCardsPopup"; }

private:
    void AddButtons();
    void Show();
    void SlideAway(bool posts);
    void EditDeck();

    const cRewardCardsPopupData mData;
    ui::Ref<cKivoImage> mPanel;
    ui::Ref<cKivoContainer> mCardArea;
    ui::Ref<cmpSocialCheckBoxPostToWall> mPostToWall;   // none where the portal has no walls
};

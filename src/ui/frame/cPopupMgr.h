#pragma once
#include "cQuorvansKivoFactory.h"
#include <deque>

// Shows one popup at a time above the scenes, and keeps others waiting. What is shown belongs to it until it is closed.
class cPopupMgr {
public:
    static cPopupMgr& GetInstance();
    void Init(ui::Node& layer);

    void ShowGenericKivoComponentPopup(ui::Ref<cKivoComponent> popup, bool comesBack = false);     // takes the place of the one before
    void CloseGenericKivoComponentPopup();              // shows no other one
    void MakeRoom();                                    // for what begins by itself. What comes back, as all from the queue does, is next then
    void HoldBack();                                    // all that waits now, until no battle is showing
    void QueueGenericKivoComponentPopup(ui::Ref<cKivoComponent> popup) { mPopupQueue.push_back(std::move(popup)); }
    void ShowNextPopup();                               // of the queue, unless one is showing
    void ShowNews();                                    // the next one, too; but what comes in a battle waits for its end
    void GoOn() { CloseGenericKivoComponentPopup(), ShowNextPopup(); }          // what most popups do at their end
    void ChangeDimming(double alpha, const std::vector<std::string>& stencilComponents);    // behind the one that is showing
    void HandleServerDisconnect();                      // drops those that allow it

    bool IsShowingPopup() const { return bool(mCurrentPopup); }
    const ui::Ref<cKivoComponent>& CurrentPopup() const { return mCurrentPopup; }
    int QueueLength() const { return int(mPopupQueue.size()); }

    // ---- messages that many screens need
    void ShowLeaveLadderPopup(std::function<void()> yesCB);
    void ShowBannedPopup();
    void CreateSimplePopup(const std::string& title, const std::string& message, const std::string& iconName, const std::string& buttonText,
                           std::function<void()> buttonCB = nullptr);           // texts as they are; no callback: it closes
    void ShowTipPopup(std::string_view tip);
    void ShowNotEnoughGemsPopup(bool queue = false);
    void ShowUncollectedArenaQuestRewardsPopup(int coins, int gems);
    void ShowNotBuiltPopup(bool queue = false);         // in place of a screen or popup that this build does not have

private:
    cPopupMgr() = default;
    class cBlack;

    ui::Weak<cKivoContainer> mPopupContainer, mOverlay; // the overlay holds the black and the popup
    ui::Weak<cBlack> mDimming;
    ui::Ref<cKivoComponent> mCurrentPopup;
    bool mComesBack = false;                            // the current one
    std::deque<ui::Ref<cKivoComponent>> mPopupQueue;
    std::ptrdiff_t mHeldBack = 0;                       // so many at the front
};

#pragma once
#include "json.h"
#include <functional>
#include <memory>

// The tutorials that the server keeps track of. It alone moves them on.
class cTutorialMgr {
public:
    enum eBuyingPacks { BUYING_PACKS_0_GO_TO_STORE, BUYING_PACKS_1_PURCHASE_PACK, BUYING_PACKS_2_EDIT_DECK };
    explicit cTutorialMgr(const cJson& tutorialData)
        : mActiveTutorialId(tutorialData.is_array() ? asInt(member(tutorialData, 0)) : -1), mActiveTutorialProgress(asInt(member(tutorialData, 1))),
          mCompletedTutorials(asInts(member(tutorialData, 2))) {}
    static bool IsBuyingPacks();                        // the player is taught how
    static bool IsBuyingPacksAt(eBuyingPacks step);
    int ActiveTutorialId() const { return mActiveTutorialId; }      // -1 for none
    int ActiveTutorialProgress() const { return mActiveTutorialProgress; }
    bool IsTutorialComplete(int tutorialId) const;
    void UpdateTutorialProgress(std::function<void()> callback);    // called once the server's gifts are there

private:
    int mActiveTutorialId, mActiveTutorialProgress;
    std::vector<int> mCompletedTutorials;
    const std::shared_ptr<bool> mIsAlive = std::make_shared<bool>();            // the next login brings another one
};

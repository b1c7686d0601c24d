/*
 * Mirrors the server's tutorial state in memory: the queries read the active id, its progress and
 * the completed list, and an OK answer to UpdateTutorialProgress rewrites them.
 */
#include "cTutorialMgr.h"
#include "cGameError.h"
#include "cPlayerDataMgr.h"
#include "services/cAmfMgr.h"
#include "shortcuts.h"

bool cTutorialMgr::IsBuyingPacks() { return cGlobals::TutorialMgr && cGlobals::TutorialMgr->mActiveTutorialId == int(eTutorials::BUYING_PACKS); }
bool cTutorialMgr::IsBuyingPacksAt(eBuyingPacks step) { return IsBuyingPacks() && cGlobals::TutorialMgr->mActiveTutorialProgress == step; }

bool cTutorialMgr::IsTutorialComplete(int tutorialId) const { return std::ranges::count(mCompletedTutorials, tutorialId) > 0; }

void cTutorialMgr::UpdateTutorialProgress(std::function<void()> callback) {
    if (mActiveTutorialId == -1) throw cGameError("No tutorial is active.", {{"functionName", "cTutorialMgr.UpdateTutorialProgress"}});
    cAmfMgr::GetInstance().UpdateTutorialProgress([this, alive = std::weak_ptr(mIsAlive),
                                                      callback = std::move(callback)](const cServiceResult& result) {
        // The lambda holds a bare this, so the weak pointer must be asked before any member is
        // touched. A failed call changes nothing and leaves callback uncalled.
        if (alive.expired() || result.result != cServiceResult::OK) return;
        const int next = asInt(member(result.data, "tutorialId"));
        // An id of -1 means that no tutorial follows; the old id has to be recorded before it is
        // overwritten.
        if (next == -1) mCompletedTutorials.push_back(mActiveTutorialId);
        mActiveTutorialId = next;
        mActiveTutorialProgress = asInt(member(result.data, "tutorialProgress"));
        if (has(result.data, "mailboxData")) player().ProcessMailbox(member(result.data, "mailboxData"), callback);
        else callback();
    });
}

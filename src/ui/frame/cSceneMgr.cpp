/*
 * Swaps the screens of the game inside one container and keeps a stack of what was shown, each
 * entry with its type and data. Init has to run first, because ShowScene throws without a
 * container. ShowScene tears the old scene down, builds the next and normally pushes it. Going
 * back cuts the stack and rebuilds the new top from its stored data, as the scenes themselves are
 * not kept.
 */
#include "cSceneMgr.h"
#include "cKivoTooltipMgr.h"
#include "cmpHeader.h"
#include "iOnlineScreen.h"
#include "shortcuts.h"

cSceneMgr& cSceneMgr::GetInstance() {
    static cSceneMgr manager;
    return manager;
}

void cSceneMgr::Init(ui::Node& layer) {
    mSceneContainer = layer.Add(ui::New<cKivoContainer>(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT))).get();
}

void cSceneMgr::ShowScene(eSceneType type, std::shared_ptr<scenedataBase> data, bool push) {
    const cSceneDef& def = mSceneDefs.at(std::size_t(type));
    if (!def.SceneClass) return popups().ShowNotBuiltPopup();
    const auto container = mSceneContainer.Get();
    if (!container) throw cGameError("There is no layer for scenes yet");

    if (mActiveScene) {
        mActiveScene->CleanUp();
        // An override of CleanUp that skips the base version is caught here, before the scene is
        // detached.
        if (!mActiveScene->BaseClassCleanedUp())
            throw cGameError("*** ERROR *** cSceneMgr - did you forget to call super.CleanUp in " + std::string(mActiveScene->ClassName()) + "?");
        mActiveScene->Remove();
        mActiveScene = nullptr;
    }
    cKivoTooltipMgr::GetInstance().SetTooltip(nullptr);
    mActiveScene = def.SceneClass(data);
    container->AddChildComponent(mActiveScene);
    if (push) mSceneStack.push_back({type, std::move(data)});
    if (cGlobals::Header) cGlobals::Header->Update();
    onlineScreen().IgnoreSecondTap();
}

void cSceneMgr::RemoveActiveScene() {
    // Emptied first, so code called from CleanUp finds no current scene.
    const ui::Ref<sceneBase> scene = std::exchange(mActiveScene, nullptr);
    if (!scene) return;
    scene->CleanUp();
    scene->Remove();
}

void cSceneMgr::SwapCurrentScene(eSceneType type, std::shared_ptr<scenedataBase> data) {
    if (!mSceneDefs.at(std::size_t(type)).SceneClass) return popups().ShowNotBuiltPopup();
    RemoveActiveScene();
    if (!mSceneStack.empty()) mSceneStack.pop_back();
    ShowScene(type, std::move(data));
}

void cSceneMgr::PopStack(int count) {
    RemoveActiveScene();
    // A count beyond the stack empties it: 5 on a stack of 2 drops 2.
    mSceneStack.resize(mSceneStack.size() - std::min(mSceneStack.size(), std::size_t(count)));
    RecreateCurrentScene();
}

void cSceneMgr::PopAllScenes() {
    if (mSceneStack.empty() || (mActiveScene && mActiveScene->DoServerLostCleanup())) return;
    PopStack(int(mSceneStack.size()));
}

void cSceneMgr::RemoveSceneFromStack(eSceneType type) {
    std::erase_if(mSceneStack, [type](const cSceneInst& scene) { return scene.SceneType == type; });
}

void cSceneMgr::RecreateCurrentScene() {
    if (mSceneStack.empty()) return;
    // A copy, because ShowScene may run code that changes the stack; false keeps the entry from
    // being pushed twice.
    const cSceneInst top = mSceneStack.back();
    ShowScene(top.SceneType, top.SceneData, false);
}

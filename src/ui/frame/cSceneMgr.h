#pragma once
#include "sceneBase.h"

enum eSceneType : int {
    SCENE_TYPE_MAIN_MENU, SCENE_TYPE_LOGIN_DOTCOM, SCENE_TYPE_LOGIN_IPAD, SCENE_TYPE_HEROES, SCENE_TYPE_FORGOT_PASSWORD_IPAD,
    SCENE_TYPE_ARENA, SCENE_TYPE_BATTLE, SCENE_TYPE_GUILD, SCENE_TYPE_STORE, SCENE_TYPE_PREMIUM_STORE,
    SCENE_TYPE_REGISTER_DOTCOM_EMAIL, SCENE_TYPE_DECK_MANAGER, SCENE_TYPE_REGISTER_KONGREGATE, SCENE_TYPE_REGISTER_DOTCOM_ACCOUNT,
    SCENE_TYPE_COLLECTION, SCENE_TYPE_CRAFTING, SCENE_TYPE_TOURNAMENT, SCENE_TYPE_REGISTER_NEWGROUNDS, SCENE_TYPE_RESET_PASSWORD,
    SCENE_TYPE_FORGOT_PASSWORD, SCENE_TYPE_STORE_SPECIAL, SCENE_TYPE_REGISTER_ARMOR, SCENE_TYPE_HERO_TRADE, SCENE_TYPE_VERIFY_AGE,
    SCENE_TYPE_UNUSED_3, SCENE_TYPE_WORLD_MAP, SCENE_TYPE_REGISTER_R2GAMES, SCENE_TYPE_REGISTER_FACEBOOK, SCENE_TYPE_SKIRMISH,
    SCENE_TYPE_TOURNAMENT_LOBBY, NUM_SCENE_TYPES
};

struct cSceneDef {
    std::function<ui::Ref<sceneBase>(std::shared_ptr<scenedataBase>)> SceneClass;           // none: there is no such screen
};
using cSceneDefs = std::array<cSceneDef, NUM_SCENE_TYPES>;
cSceneDefs allSceneDefs();                              // in screens/

// Shows one scene at a time and remembers the way that led to it.
class cSceneMgr {
public:
    static cSceneMgr& GetInstance();
    void Init(ui::Node& layer);

    // Where there is no such screen, the current one stays and a message says so.
    void ShowScene(eSceneType type, std::shared_ptr<scenedataBase> data, bool push = true);
    void SwapCurrentScene(eSceneType type, std::shared_ptr<scenedataBase> data);
    void PopStack(int count = 1);                       // goes back that far
    void PopAllScenes();                                // unless the current scene wants to stay
    void RemoveSceneFromStack(eSceneType type);
    void RecreateCurrentScene();
    ui::Ref<sceneBase> CurrentScene() const { return mActiveScene; }            // none while one is being built
    template <class Scene> Scene* Current() const { return dynamic_cast<Scene*>(mActiveScene.get()); }
    bool IsShowing(eSceneType type) const { return mActiveScene && !mSceneStack.empty() && mSceneStack.back().SceneType == type; }
    std::size_t StackSize() const { return mSceneStack.size(); }

private:
    struct cSceneInst {
        eSceneType SceneType;
        std::shared_ptr<scenedataBase> SceneData;
    };
    cSceneMgr() : mSceneDefs(allSceneDefs()) {}
    void RemoveActiveScene();

    const cSceneDefs mSceneDefs;
    ui::Weak<cKivoContainer> mSceneContainer;
    std::vector<cSceneInst> mSceneStack;
    ui::Ref<sceneBase> mActiveScene;
};

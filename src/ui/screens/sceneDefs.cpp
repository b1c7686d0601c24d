// Every screen that there is. The others' entries stay empty.
#include "frame/cSceneMgr.h"
#include "worldmap/sceneWorldMap.h"

template <class Scene> static cSceneDef sceneOf() {
    return {[](std::shared_ptr<scenedataBase> data) { return ui::New<Scene>(std::move(data)); }};
}

cSceneDefs allSceneDefs() {
    cSceneDefs defs;
    defs[SCENE_TYPE_WORLD_MAP] = sceneOf<sceneWorldMap>();
    return defs;
}

// Every screen that there is. The others' entries stay empty.
#include "frame/cSceneMgr.h"

cSceneDefs allSceneDefs() {
    cSceneDefs defs;
    return defs;
}

// Every screen that there is. The others' entries stay empty.
#include "frame/cSceneMgr.h"
#include "arena/sceneArena.h"
#include "battle/sceneBattle.h"
#include "battle/scenedataBattle.h"
#include "collection/sceneCollection.h"
#include "crafting/sceneCrafting.h"
#include "deckmanager/sceneDeckManager.h"
#include "guild/sceneGuild.h"
#include "heroes/sceneHeroes.h"
#include "login/sceneForgotPasswordDotcom.h"
#include "login/sceneLoginDotcom.h"
#include "login/sceneLoginIpad.h"
#include "login/sceneRegisterDotcomAccount.h"
#include "login/sceneRegisterDotcomEmail.h"
#include "login/sceneRegisterName.h"
#include "login/sceneResetPasswordDotcom.h"
#include "login/sceneVerifyAge.h"
#include "mainmenu/sceneMainMenu.h"
#include "skirmish/sceneSkirmish.h"
#include "store/sceneStore.h"
#include "tournament/sceneTournament.h"
#include "tournament/sceneTournamentLobby.h"
#include "worldmap/sceneWorldMap.h"

// A screen, with the kind of data that it is opened with.
template <class Scene, class Data = scenedataBase> static cSceneDef sceneOf() {
    return {[](const std::shared_ptr<scenedataBase>& data) { return ui::New<Scene>(std::dynamic_pointer_cast<Data>(data)); }};
}

cSceneDefs allSceneDefs() {
    cSceneDefs defs;
    defs[SCENE_TYPE_MAIN_MENU] = sceneOf<sceneMainMenu, scenedataMainMenu>();
    defs[SCENE_TYPE_LOGIN_DOTCOM] = sceneOf<sceneLoginDotcom, scenedataLoginDotcom>();
    defs[SCENE_TYPE_HEROES] = sceneOf<sceneHeroes, scenedataHeroes>();
    defs[SCENE_TYPE_ARENA] = sceneOf<sceneArena, scenedataArena>();
    defs[SCENE_TYPE_BATTLE] = sceneOf<sceneBattle, scenedataBattle>();
    defs[SCENE_TYPE_COLLECTION] = sceneOf<sceneCollection, scenedataCollection>();
    defs[SCENE_TYPE_CRAFTING] = sceneOf<sceneCrafting, scenedataCrafting>();
    defs[SCENE_TYPE_DECK_MANAGER] = sceneOf<sceneDeckManager, scenedataDeckManager>();
    defs[SCENE_TYPE_GUILD] = sceneOf<sceneGuild, scenedataGuild>();
    defs[SCENE_TYPE_SKIRMISH] = sceneOf<sceneSkirmish, scenedataSkirmish>();
    defs[SCENE_TYPE_STORE] = sceneOf<sceneStore, scenedataStore>();
    defs[SCENE_TYPE_TOURNAMENT] = sceneOf<sceneTournament, scenedataTournament>();
    defs[SCENE_TYPE_TOURNAMENT_LOBBY] = sceneOf<sceneTournamentLobby, scenedataTournamentLobby>();
    defs[SCENE_TYPE_FORGOT_PASSWORD] = sceneOf<sceneForgotPasswordDotcom, scenedataForgotPassword>();
    defs[SCENE_TYPE_LOGIN_IPAD] = sceneOf<sceneLoginIpad, scenedataLoginIpad>();
    defs[SCENE_TYPE_REGISTER_DOTCOM_ACCOUNT] = sceneOf<sceneRegisterDotcomAccount, scenedataRegisterDotcomAccount>();
    defs[SCENE_TYPE_REGISTER_DOTCOM_EMAIL] = sceneOf<sceneRegisterDotcomEmail, scenedataRegisterDotcomEmail>();
    for (const eSceneType type : {SCENE_TYPE_REGISTER_ARMOR, SCENE_TYPE_REGISTER_FACEBOOK, SCENE_TYPE_REGISTER_KONGREGATE,
                                  SCENE_TYPE_REGISTER_NEWGROUNDS, SCENE_TYPE_REGISTER_R2GAMES})
        defs[type] = sceneOf<sceneRegisterName, scenedataRegisterName>();
    defs[SCENE_TYPE_RESET_PASSWORD] = sceneOf<sceneResetPasswordDotcom, scenedataResetPassword>();
    defs[SCENE_TYPE_VERIFY_AGE] = sceneOf<sceneVerifyAge, scenedataVerifyAge>();
    defs[SCENE_TYPE_WORLD_MAP] = sceneOf<sceneWorldMap>();
    return defs;
}

#include "localization.h"
#include "cGameError.h"
#include "portal/cPortalMgr.h"
#include "cResourceMgr.h"
#include "iOnlineScreen.h"

std::string loadedFile(const std::string& name) {
    const std::string* file = cResourceMgr::GetInstance().getDataFileAsset(name);
    if (!file) throw cGameError("The file " + name + " has not been loaded");
    return *file;
}

void cGlobals::ReloadLocalization(std::function<void()> done, bool recreateScene) {
    cResourceMgr& assets = cResourceMgr::GetInstance();
    assets.FlushLocalizedAssets();
    std::vector<std::string> files;
    const auto need = [&](const std::string& name) {
        if (!assets.doesAssetExist(name)) files.push_back("assets/loader/" + name + ".csv");
    };
    need("localizations.id." + Language);
    if (Language != "eng" && Language != "ger") need("cards_" + Language);       // the German table holds the cards itself
    if (DoesLanguageHaveLocalizedAssets(Language)) files.push_back(StaticAssetsAddress + "assets/zip/assets_" + Language + ".zip");

    const auto finish = [done = std::move(done), recreateScene](bool) {
        if (!cResourceMgr::GetInstance().getDataFileAsset("localizations.id." + Language)) Language = "eng";    // which is always there
        InitLocalizationData(loadedFile);
        InitCardLocalization(loadedFile);
        onlineScreen().TextsReloaded(recreateScene);
        if (done) done();
        if (cPortalMgr::GetInstance().HasPortal()) cPortalMgr::GetInstance().Portal().UpdateLanguage();
    };
    if (files.empty()) finish(true);
    else assets.LoadAssets(files, finish);
}

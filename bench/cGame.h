// The game's content and pictures on a display without a window. Benchmarks of screens run in the build folder.
#pragma once
#include "App.h"
#include "Compositor.h"
#include "cDefDataMgr.h"
#include "cKivoTooltipMgr.h"
#include "cPerformanceConfig.h"
#include "cResourceMgr.h"
#include "cUtils.h"
#include "cardface/cDynamicCardCache.h"
#include "content.h"
#include "frame/cQuorvansKivoFactory.h"

class cGame {
public:
    cGame() {
        loadContent("site");
        for (const char* folder : {"site/assets/zip", "site/assets/loader/card_sets", "site/assets/swf"})
            for (const auto& file : std::filesystem::recursive_directory_iterator(folder))
                if (file.is_regular_file() && file.path().stem() != "localizations") App.assets->AddAsset(file.path(), readFile(file.path()));
        cKivoTooltipMgr::GetInstance().CustomTooltipCreationFunction = cQuorvansKivoFactory::CreateCustomTooltip;
        cGlobals::CardCache = &mPictures;
        cGlobals::PerformanceConfig = &mEffects;
        cGlobals::SwfCache = &mClips;
    }
    ~cGame() {
        App.stage->CleanUp();
        cDefDataMgr::CleanUp();
    }
    void Draw() {                                       // a frame later
        App.time.Advance(1. / ui::Scheduler::STEPS_A_SECOND);
        mCompositor.Draw(App.stage->List(1), mPicture);
    }
    ui::App App{false, double(cConstants::GAME_WIDTH_WITH_CHAT()), cConstants::GAME_HEIGHT};

private:
    cCardCache mPictures;
    cSwfCache mClips;
    cPerformanceConfig mEffects;
    ui::Compositor mCompositor{4};
    ui::Bitmap mPicture{1024, 768};
};

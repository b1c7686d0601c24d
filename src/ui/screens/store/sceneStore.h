#pragma once
#include "cmpStoreTabs.h"
#include "frame/cSceneMgr.h"
#include "frame/cmpFadeImage.h"
#include "scenedataStore.h"

class cmpStoreCardsTab;

// The shop: a row of tabs, and a page for each. Gems have a popup in place of a page.
class sceneStore : public sceneBase {
public:
    explicit sceneStore(std::shared_ptr<scenedataStore> data);
    std::string_view ClassName() const override { return "sceneStore"; }
    void CleanUp() override;

    void SelectTab(int tabIndex);
    int CurrentTab() const { return mTabs->Selected(); }
    cmpStoreCardsTab* GetCardStoreTab() const;          // null before it has been chosen
    void FadeToBackground(const std::string& imageName) { mFadeBackgroundImage->FadeToImage(imageName); }
    void ShowHero(int heroDefId);                       // for sale
    void PerformTutorialSequence(const std::string& name, const cJson& parameters) override;

private:
    std::vector<cmpStoreTabs::cTab> Tabs() const;
    ui::Ref<cmpStorePage> CreatePage(int tabIndex);
    ui::Ref<cmpStorePage> CreatePresalePage();
    void ShowSparkle();
    void ShowFirstTab();

    const std::shared_ptr<scenedataStore> mStoreData;
    ui::Ref<cmpFadeImage> mFadeBackgroundImage;
    ui::Ref<cmpStoreTabs> mTabs;
    ui::Ref<cKivoSwf> mGemSparkle;
};

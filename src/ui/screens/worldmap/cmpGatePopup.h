#pragma once
#include "campaign.h"
#include "cmpCampaignPopup.h"
#include "popups/cmpSocialCheckBoxPostToWall.h"

// A gate: closed, open, or about to be opened with the keys that the player has found.
class cmpGatePopup : public cmpCampaignPopup {
public:
    using cUnlockedCB = std::function<void(const cMapProgress&)>;
    cmpGatePopup(const cWorldMap& map, const cWorldMapNode& node, cUnlockedCB unlockedCB = nullptr);
    std::string_view ClassName() const override { return "cmpGatePopup"; }

private:
    enum eView { LOCKED, UNLOCKED, FOUND_KEY };
    eView View() const;
    ui::Ref<cmpHeroSpeechBubble> CreateSpeech(bool isAfter);
    void CreateKey(bool isFound);
    void ShowTexts(eView view);
    void ChangeTexts(eView view);
    void CreateShareCheckbox();
    void CloseClickedCB();
    void UseKeyClickedCB();
    void Opened(const cMapProgress& progress);
    double Gold() const { return mGold; }
    void SetGold(double);                               // of the key: 1 once it is found, 0 when it is used

    const cWorldMap& mMapDef;
    const cWorldMapNode& mNodeDef;
    const cNodeGateData& mGate;
    const cUnlockedCB mUnlockedCB;
    const ui::Ref<cKivoImage> mPanel;
    ui::Ref<cmpHeroSpeechBubble> mSpeech;
    std::vector<ui::Ref<cKivoLabel>> mTexts;            // title, header and body
    ui::Ref<cKivoImage> mKey, mUseKeyButton;
    ui::Ref<cmpSocialCheckBoxPostToWall> mShareCheckbox;            // none where the portal has no walls
    double mGold = 0;
    bool mIsKeyUsed = false;
};

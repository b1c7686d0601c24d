#pragma once
#include "cQuorvansKivoFactory.h"
#include "json.h"
#include "scenedataBase.h"

struct cEndBattlePopupData;

// Base of all full screens. The one header of the game moves from scene to scene.
class sceneBase : public cKivoComponent {
public:
    explicit sceneBase(std::shared_ptr<scenedataBase> data, const std::string& backgroundImageName = "background");
    std::string_view ClassName() const override { return "sceneBase"; }
    void CleanUp() override;                            // overriding ones must call it
    bool BaseClassCleanedUp() const { return CleanedUp(); }          // else an overriding one has not called it
    const std::shared_ptr<scenedataBase>& SceneData() const { return mSceneData; }

    virtual void BackClicked() { CloseScene(); }
    virtual bool DoServerLostCleanup() { return false; }            // true: the scene deals with a lost connection itself
    // True: the scene first asks what is to become of them, and calls back once the player lets them go.
    virtual bool AreThereUnsavedChanges(const std::function<void()>& /*goOn*/) { return false; }
    virtual void ReplayBattle(const cEndBattlePopupData& battle);   // one like that again
    virtual void PerformTutorialSequence(const std::string& name, const cJson& parameters);
    void ChangeBackgroundImage(const ui::BitmapRef&);
    void StoreClicked(bool fromTutorial);

protected:
    void CloseScene();

    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<scenedataBase> mSceneData;
    ui::Ref<cKivoContainer> mMainContainer, mHeaderContainer;       // the header's lies above
    ui::Ref<cKivoImage> mBgImage;

private:
    void AttachHeader();
};

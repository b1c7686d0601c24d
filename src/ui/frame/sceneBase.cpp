#include "sceneBase.h"
#include "cSceneMgr.h"
#include "cTutorialSequenceMgr.h"
#include "cmpHeader.h"
#include "screens/store/cStoreMgr.h"
#include "screens/store/scenedataStore.h"

sceneBase::sceneBase(std::shared_ptr<scenedataBase> data, const std::string& backgroundImageName)
    : mSceneData(std::move(data)),
      mMainContainer(mUiFactory.CreateContainer(0, 0, Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT))) {
    if (!mSceneData->ShowHeader) return;
    mBgImage = mUiFactory.CreateImage(0, 0, backgroundImageName);
    mHeaderContainer = Add(ui::New<cKivoContainer>(mMainContainer->Width(), mMainContainer->Height()));
    if (cGlobals::Header) AttachHeader();
}

void sceneBase::AttachHeader() {
    cmpHeader& header = *cGlobals::Header;
    mHeaderContainer->Add(ui::Ref<cmpHeader>(&header));
    if (mSceneData->ShowBackButton) header.BackClickedCB = Bind([this] { BackClicked(); });
    header.SetBackButtonVisible(mSceneData->ShowBackButton);
    header.SetEnergyVisible(mSceneData->ShowEnergy);
    if (!mSceneData->ShowShop) return header.SetStoreButtonEnabled(false);
    header.StoreClickedCB = Bind([this](bool fromTutorial) { StoreClicked(fromTutorial); });
    if (!cTutorialSequenceMgr::IsRunning()) header.SetStoreButtonEnabled(true);
}

void sceneBase::CleanUp() {
    if (mMainContainer) {
        if (mBgImage) mBgImage->Remove();
        if (mHeaderContainer && cGlobals::Header && cGlobals::Header->Parent() == mHeaderContainer.get()) cGlobals::Header->Remove();
        mMainContainer->CleanUp();
    }
    mMainContainer = mHeaderContainer = nullptr;
    mBgImage = nullptr;
    cKivoComponent::CleanUp();
}

void sceneBase::CloseScene() {
    const ui::Ref<sceneBase> hold = this;
    cSceneMgr::GetInstance().PopStack();
    if (!BaseClassCleanedUp())
        throw cGameError("*** ERROR *** sceneBase - did you forget to call super.CleanUp in " + std::string(ClassName()) + ".CleanUp()?");
}

void sceneBase::StoreClicked(bool fromTutorial) {
    const ui::Ref<sceneBase> hold = this;
    const bool isAnythingOnSale = !fromTutorial && cGlobals::StoreMgr->IsSpecialOrPresaleAvailable();
    const auto data = fromTutorial ? scenedataStore::Packs()
                                   : std::make_shared<scenedataStore>(isAnythingOnSale ? scenedataStore::TAB_INDEX_PRESALE : -1);
    data->TutorialMode = fromTutorial;
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_STORE, data);
    // The header asks each callback once; this scene may still be there.
    if (!CleanedUp() && cGlobals::Header) cGlobals::Header->StoreClickedCB = Bind([this](bool again) { StoreClicked(again); });
}

void sceneBase::ChangeBackgroundImage(const ui::BitmapRef& bitmap) {
    if (mBgImage) mBgImage->SetBitmap(eKivoButtonState::NORMAL, bitmap);
}

void sceneBase::ReplayBattle(const cEndBattlePopupData&) {
    throw cGameError("This screen does not support replaying battles.", {{"functionName", "sceneBase.ReplayBattle"}});
}

void sceneBase::PerformTutorialSequence(const std::string& name, const cJson&) {
    throw cGameError("This screen does not have any tutorial sequences defined.  Tried running sequence " + name);
}

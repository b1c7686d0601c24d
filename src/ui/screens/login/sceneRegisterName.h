#pragma once
#include "accountForm.h"
#include "frame/cSceneMgr.h"

using scenedataRegisterName = scenedataAccount<cNameForm>;

// A new player of a hosting site chooses his name here: one screen with five names.
class sceneRegisterName : public sceneBase {
public:
    explicit sceneRegisterName(std::shared_ptr<scenedataRegisterName> data);
    std::string_view ClassName() const override;
    static eSceneType TypeFor(cNameForm::ePortal portal);

private:
    void RegisterClickCB();
    void RegisterCB(const cServiceResult& result);
    void Refuse(const std::string& why);
    void SetFormEnabled(bool on);

    const scenedataRegisterName& mData;
    accountForm::cLine mDisplayName;
    accountForm::cNote mInvalid;
    ui::Ref<cKivoImage> mRegisterButton;
};

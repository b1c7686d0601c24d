#pragma once
#include "accountForm.h"
#include "frame/sceneBase.h"

using scenedataRegisterDotcomAccount = scenedataAccount<cRegisterAccountForm>;

// Name and password of a new account, for whoever has followed the link in a letter.
class sceneRegisterDotcomAccount : public sceneBase {
public:
    explicit sceneRegisterDotcomAccount(std::shared_ptr<scenedataRegisterDotcomAccount> data);
    std::string_view ClassName() const override { return "sceneRegisterDotcomAccount"; }
    void CleanUp() override;

private:
    void UsernameUpdatedCB();
    void CheckUsernameCB();
    void CheckUsernameAMFCallback(const cServiceResult& result);
    void PasswordChangeCB();
    void CheckRegisterButton() { mRegisterButton->SetEnabled(mValidUsername && mValidPasswords && !mCheckUsernameInProgress); }
    void SetFormEnabled(bool on);
    void KeepTyped() const;                             // until the server has answered
    void RegisterClickCB();
    void RegisterCB(const cServiceResult& result);

    const scenedataRegisterDotcomAccount& mData;
    accountForm::cLine mDisplayName, mPassword, mVerifyPassword;
    std::shared_ptr<ui::Listener> mNameLeft;
    ui::Ref<cKivoImage> mRegisterButton;
    bool mValidUsername = false, mValidPasswords = false, mCheckUsernameInProgress = false;
};

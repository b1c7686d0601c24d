#pragma once
#include "accountForm.h"
#include "frame/sceneBase.h"

using scenedataResetPassword = scenedataAccount<cResetPasswordForm>;

// A new password, for whoever has followed the link in a letter.
class sceneResetPasswordDotcom : public sceneBase {
public:
    explicit sceneResetPasswordDotcom(std::shared_ptr<scenedataResetPassword> data);
    std::string_view ClassName() const override { return "sceneResetPasswordDotcom"; }

private:
    void PasswordChangeCB();
    void SetFormEnabled(bool on);
    void ResetClickedCB();
    void ResetPasswordAMFCallback(const cServiceResult& result);
    void LoginAfterReset();
    void CancelClickCB();

    const scenedataResetPassword& mData;
    accountForm::cLine mPassword, mVerifyPassword;
    ui::Ref<cKivoImage> mResetButton;
};

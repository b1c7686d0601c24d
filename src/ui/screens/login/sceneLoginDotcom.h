#pragma once
#include "accountForm.h"
#include "cServiceResult.h"
#include "frame/sceneBase.h"

using scenedataLoginDotcom = scenedataAccount<cLoginForm>;

class sceneLoginDotcom : public sceneBase {
public:
    explicit sceneLoginDotcom(std::shared_ptr<scenedataLoginDotcom> data);
    std::string_view ClassName() const override { return "sceneLoginDotcom"; }
    void PopulateAndLogin(const std::string& email, const std::string& password);

private:
    void CreateForm();
    void CreateRegistration();
    void LoginClickCB();
    void LoginCB(const cServiceResult& result);
    void ForgotPasswordClickCB();
    void RegisterClickCB();
    void ShowRegistration(const accountForm::cTyped& typed);
    void LanguageClickedCB(const std::string& code);

    const scenedataLoginDotcom& mData;
    ui::Ref<cKivoContainer> mBackground;
    ui::Ref<cKivoTextInput> mEmailTextBox, mPasswordTextBox;
    ui::Ref<cKivoLabel> mErrorText;
    bool mLoggingIn = false;
};

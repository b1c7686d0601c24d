#pragma once
#include "accountForm.h"
#include "cServiceResult.h"
#include "frame/sceneBase.h"

using scenedataLoginDotcom = scenedataAccount<cLoginForm>;

class sceneLoginDotcom : public sceneBase {
public:
    explicit sceneLoginDotcom(std::shared_ptr<scenedataLoginDotcom> data) : sceneLoginDotcom(std::move(data), true) {}
    std::string_view ClassName() const override { return "sceneLoginDotcom"; }
    void PopulateAndLogin(const std::string& email, const std::string& password);

protected:
    sceneLoginDotcom(std::shared_ptr<scenedataLoginDotcom> data, bool hasPasswordHelp);
    virtual void LoggedIn(const cServiceResult& result);
    void Leave();
    void ShowError(const std::string& text);
    const scenedataLoginDotcom& mData;

private:
    void CreateForm();
    void CreatePasswordHelp();
    void CreateRegistration();
    void LoginClickCB();
    void LoginCB(const cServiceResult& result);
    void ForgotPasswordClickCB();
    void RegisterClickCB();
    void ShowRegistration(const accountForm::cTyped& typed);
    void LanguageClickedCB(const std::string& code);

    ui::Ref<cKivoContainer> mBackground;
    ui::Ref<cKivoTextInput> mEmailTextBox, mPasswordTextBox;
    ui::Ref<cKivoLabel> mErrorText;
    bool mLoggingIn = false;
};

#pragma once
#include "accountForm.h"
#include "cServiceResult.h"
#include "frame/sceneBase.h"

struct scenedataLoginDotcom : scenedataBase {
    scenedataLoginDotcom(std::string initialErrorMessage, bool cameFromAd)
        : scenedataBase(false, false), InitialErrorMessage(std::move(initialErrorMessage)), CameFromAd(cameFromAd) {}
    std::string InitialErrorMessage;
    bool CameFromAd;                                    // the registration opens at once
};

class sceneLoginDotcom : public sceneBase {
public:
    explicit sceneLoginDotcom(std::shared_ptr<scenedataLoginDotcom> data);
    std::string_view ClassName() const override { return "sceneLoginDotcom"; }
    void PopulateAndLogin(const std::string& email, const std::string& password);

private:
    void CreateForm();
    void CreateRegistration();
    void CreateLanguages();
    void LoginClickCB();
    void LoginCB(const cServiceResult& result);
    void ForgotPasswordClickCB();
    void RegisterClickCB();
    void LanguageClickedCB(const std::string& code);

    ui::Ref<cKivoContainer> mBackground;
    ui::Ref<cKivoTextInput> mEmailTextBox, mPasswordTextBox;
    ui::Ref<cKivoLabel> mErrorText;
    bool mLoggingIn = false;
};

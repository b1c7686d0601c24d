#pragma once
#include "accountForm.h"
#include "frame/sceneBase.h"

struct scenedataForgotPassword : scenedataBase {
    explicit scenedataForgotPassword(cEmailSyncService* service) : scenedataBase(true, false), SyncService(service) {}
    cEmailSyncService* SyncService;
};

class sceneForgotPasswordDotcom : public sceneBase {
public:
    explicit sceneForgotPasswordDotcom(std::shared_ptr<scenedataForgotPassword> data);
    std::string_view ClassName() const override { return "sceneForgotPasswordDotcom"; }

private:
    void SubmitClickCB();
    void SendForgotEmailAMFCallback(const cServiceResult& result);
    cEmailSyncService& mSyncService;
    ui::Ref<cKivoTextInput> mEmailTextBox;
    ui::Ref<cKivoLabel> mErrorText;
};

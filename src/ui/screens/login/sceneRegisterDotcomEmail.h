#pragma once
#include "accountForm.h"
#include "frame/sceneBase.h"

struct scenedataRegisterDotcomEmail : scenedataBase {
    scenedataRegisterDotcomEmail(cJson source, int registrationSessionId, cEmailSyncService& service)
        : scenedataBase(true, false), Source(std::move(source)), RegistrationSessionId(registrationSessionId), SyncService(service) {}
    cJson Source;
    int RegistrationSessionId;
    cEmailSyncService& SyncService;
};

// Orders a letter with the link that begins a registration.
class sceneRegisterDotcomEmail : public sceneBase {
public:
    explicit sceneRegisterDotcomEmail(std::shared_ptr<scenedataRegisterDotcomEmail> data);
    std::string_view ClassName() const override { return "sceneRegisterDotcomEmail"; }
    static bool ValidateEmail(std::string_view text);   // no blanks around it either

private:
    void RegisterClickCB();
    void RegisterCB(const cServiceResult& result);
    void SetFormEnabled(bool on);

    const scenedataRegisterDotcomEmail& mData;
    accountForm::cLine mEmail;
    accountForm::cNote mStatusTitle;
    ui::Ref<cKivoImage> mRegisterButton;
};

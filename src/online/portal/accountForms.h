// What the screens of the account are opened with. They ask the service of the portal that opened them, and each login that
// succeeds ends in its callback.
#pragma once
#include "cPortalInst.h"
#include "cPortalSyncService.h"

struct cLoginForm {
    cPortalInst::cLoginCB LoginCB;
    cEmailSyncService* SyncService = nullptr;
    cJson Source = nullptr;                             // how the player found the portal; null where nobody knows
    bool CameFromAd = false;                            // the registration opens at once
    std::string InitialErrorMessage{};
};

struct cResetPasswordForm {
    std::string ResetToken, Email;
    cEmailSyncService* SyncService = nullptr;
};

struct cVerifyAgeForm {
    std::function<void(int age, const std::string& language, int sessionId)> NextStepFunction;
    int SessionId = -1;
};

struct cRegisterAccountForm {
    std::string VerifyToken, Email;
    cJson Source = nullptr;
    int Age = 0;
    std::string Language;
    cPortalInst::cLoginCB LoginCB;
    cEmailSyncService* SyncService = nullptr;
};

// One screen for all portals that know a player by themselves: only the name in the game is his to choose.
struct cNameForm {
    enum ePortal { NEWGROUNDS, ARMOR, KONGREGATE, FACEBOOK, R2GAMES };
    ePortal Portal = NEWGROUNDS;
    std::string Name;                                   // that he has there, if the portal tells
    std::function<void(const std::string& name, cBaseAmfService::cAnswered done)> Register;        // with what the portal knows of him
    cPortalInst::cResultCB RegisterCallback;            // hears of the success, once the screen has gone
};

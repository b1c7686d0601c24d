#pragma once
#include "../services/cBaseAmfService.h"

// Client of a portal's web service. Whoever calls it deals with refusals himself.
class cPortalSyncService : public cBaseAmfService {
public:
    static inline std::string PASSWORD_SALT;            // mixed into all digests: a setting
    explicit cPortalSyncService(std::string serviceName);
    void LogRegisterStarted(const cJson& arguments);    // nobody waits for it
    void CheckMailboxForPurchases(cAnswered done);      // what the player has paid for
};

// Where an account is an e-mail address and a password.
class cEmailSyncService : public cPortalSyncService {
public:
    using cPortalSyncService::cPortalSyncService;
    static std::string PasswordDigest(const std::string& email, const std::string& password);     // large letters of the address are small ones

    virtual void Login(const std::string& email, const std::string& password, cAnswered done);
    // By a letter with a link: it is ordered, followed, and used up.
    void RegisterStage1(const std::string& email, const cJson& source, int sessionId, cAnswered done);
    void RegisterStage2(const std::string& verifyToken, cAnswered done);
    struct cNewAccount {
        std::string VerifyToken, Email;
        cJson Source;
        int Age = 0;
        std::string Language, Name, Password;
    };
    void RegisterByLink(const cNewAccount& account, cAnswered done);
    // At once.
    virtual void RegisterStage3(const std::string& email, const std::string& password, const cJson& source, cAnswered done);
    void CheckIfUsernameExists(const std::string& displayName, cAnswered done);         // "OK": nobody has it
    void SendForgotPasswordEmail(const std::string& email, cAnswered done);
    void VerifyResetPassword(const std::string& resetToken, cAnswered done);
    void ResetPassword(const std::string& resetToken, const std::string& email, const std::string& newPassword, cAnswered done);

    bool IsSpent(const std::string& token) const { return mSpentTokens.contains(token); }           // it has done its work, or never will

private:
    void UseToken(const char* command, cJson params, cAnswered done, std::string_view spendingResult);
    std::set<std::string> mSpentTokens;
};

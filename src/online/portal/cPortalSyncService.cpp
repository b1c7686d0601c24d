#include "cPortalSyncService.h"
#include "cConstants.h"
#include "cGlobals.h"
#include "cUtils.h"

cPortalSyncService::cPortalSyncService(std::string serviceName) : cBaseAmfService(std::move(serviceName)) {
    mThrowAuthErrors = mThrowFailedErrors = false;
}
void cPortalSyncService::LogRegisterStarted(const cJson& arguments) { ExecuteSyncCommand("LogRegisterStarted", arguments, nullptr); }
void cPortalSyncService::CheckMailboxForPurchases(cAnswered done) {
    ExecuteSyncCommand("CheckMailboxForPurchases", {cGlobals::AuthPlayerId, cGlobals::AuthToken}, std::move(done), {.CanRetry = true});
}

// ---- e-mail address and password

std::string cEmailSyncService::PasswordDigest(const std::string& email, const std::string& password) {
    return sha256Hex(toLower(email) + PASSWORD_SALT + password);
}

void cEmailSyncService::Login(const std::string& email, const std::string& password, cAnswered done) {
    ExecuteSyncCommand("Login", {toLower(email), PasswordDigest(email, password), cConstants::QUORVANS_CLIENT_VERSION}, std::move(done));
}
void cEmailSyncService::RegisterStage1(const std::string& email, const cJson& source, int sessionId, cAnswered done) {
    ExecuteSyncCommand("RegisterStage1", {email, source, sessionId, cConstants::QUORVANS_CLIENT_VERSION}, std::move(done));
}
void cEmailSyncService::RegisterStage2(const std::string& verifyToken, cAnswered done) {
    UseToken("RegisterStage2", {verifyToken, cConstants::QUORVANS_CLIENT_VERSION}, std::move(done), cServiceResult::FAILED);
}
void cEmailSyncService::RegisterByLink(const cNewAccount& account, cAnswered done) {
    UseToken("RegisterByLink", {account.VerifyToken, account.Email, account.Source, account.Age, account.Language, account.Name,
                                PasswordDigest(account.Email, account.Password), cGlobals::GetRegisterData()}, std::move(done), cServiceResult::OK);
}
void cEmailSyncService::RegisterStage3(const std::string& email, const std::string& password, const cJson& source, cAnswered done) {
    ExecuteSyncCommand("RegisterStage3", {toLower(email), PasswordDigest(email, password), source, cGlobals::GetRegisterData()}, std::move(done));
}
void cEmailSyncService::CheckIfUsernameExists(const std::string& displayName, cAnswered done) {
    ExecuteSyncCommand("CheckIfUsernameExists", {displayName}, std::move(done), {.CanRetry = true});
}
void cEmailSyncService::SendForgotPasswordEmail(const std::string& email, cAnswered done) {
    ExecuteSyncCommand("SendForgotPasswordEmail", {email}, std::move(done));
}
void cEmailSyncService::VerifyResetPassword(const std::string& resetToken, cAnswered done) {
    UseToken("VerifyResetPassword", {resetToken}, std::move(done), cServiceResult::FAILED);
}
void cEmailSyncService::ResetPassword(const std::string& resetToken, const std::string& email, const std::string& newPassword, cAnswered done) {
    UseToken("ResetPassword", {resetToken, PasswordDigest(email, newPassword)}, std::move(done), cServiceResult::OK);
}

// The address that brought the token stays the same, also when the game starts again.
void cEmailSyncService::UseToken(const char* command, cJson params, cAnswered done, std::string_view spendingResult) {
    const std::string token = asText(params[0]);
    ExecuteSyncCommand(command, std::move(params), [this, token, spendingResult, done = std::move(done)](const cServiceResult& result) {
        if (result.result == spendingResult) mSpentTokens.insert(token);
        if (done) done(result);
    });
}

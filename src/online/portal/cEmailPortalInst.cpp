#include "cEmailPortalInst.h"
#include "accountForms.h"
#include "cWebPage.h"
#include "iOnlineScreen.h"
#include "texts.h"

cEmailPortalInst::cEmailPortalInst(const cJson& options, std::unique_ptr<cEmailSyncService> service, std::string priceKey)
    : mService(std::move(service)), mSource(member(options, "source")), mPriceKey(std::move(priceKey)) {}

void cEmailPortalInst::ReadPageTokens() {
    const auto parameters = cWebPage::Parameters();
    const auto value = [&parameters](std::string_view name) {
        const auto found = parameters.find(name);
        return found == parameters.end() ? std::nullopt : std::optional(found->second);
    };
    mVerifyToken = value("verifyToken");
    mResetToken = value("resetToken");
    mAdSource = value("src_ad");
}

void cEmailPortalInst::Login(cLoginCB callback) {
    mLoginCB = std::move(callback);
    const auto isGood = [this](const std::optional<std::string>& token) { return token && !mService->IsSpent(*token); };
    if (isGood(mResetToken))
        return mService->VerifyResetPassword(*mResetToken, [this](const cServiceResult& result) {
            if (result.result != cServiceResult::OK) return ShowLogin(result.message);
            onlineScreen().ShowResetPassword({*mResetToken, asText(result.data), mService.get()});
        });
    if (!isGood(mVerifyToken)) return ShowLogin("");
    mService->RegisterStage2(*mVerifyToken, [this](const cServiceResult& result) {
        if (result.result != cServiceResult::OK) return ShowLogin(result.message);
        const auto chooseName = [this, data = result.data](int age, const std::string& language, int) {
            onlineScreen().ShowRegisterAccount({*mVerifyToken, asText(member(data, "email")), member(data, "source"), age, language,
                                                [this](const cPortalLogin& login) { mLoginCB(login); }, mService.get()});
        };
        onlineScreen().ShowVerifyAge({chooseName, asInt(member(result.data, "sessionId"))});
    });
}

void cEmailPortalInst::ShowLogin(const std::string& errorMessage) {
    onlineScreen().ShowLogin({[this](const cPortalLogin& login) { mLoginCB(login); }, mService.get(), mSource, mAdSource.has_value(), errorMessage});
}

void cEmailPortalInst::Register(const std::string& email, const std::string& password, cResultCB callback) {
    mService->RegisterStage3(email, password, mSource, std::move(callback));
}

void cEmailPortalInst::LoginAfterRegister(const cServiceResult& result) {
    ReportRegistration();
    SuccessfulLogin(result, mLoginCB);
}

void cEmailPortalInst::ReportRegistration() {
    if (cWebPage::Page && !mAdSource.value_or("").empty()) cWebPage::Page->Call("RegistrationComplete", {*mAdSource});
}

cJson cEmailPortalInst::GetPortalUserData() const {
    cJson data{{"source", mSource}};
    if (!mAdSource.value_or("").empty()) data["src_ad"] = *mAdSource;
    return data;
}

std::string cEmailPortalInst::LocalizePrice(int price) const { return replaceFirst(L(mPriceKey), "[price]", std::to_string(price)); }

#include "cVouchedPortalInst.h"
#include "iOnlineScreen.h"
#include "services/cLogServices.h"
#include "texts.h"

void cVouchedPortalInst::Login(cLoginCB callback) {
    if (!IsVouchedFor()) throw cGameError(mRefusal);
    mLoginCB = std::move(callback);
    mHasRegistered = false;
    SignIn();
}

void cVouchedPortalInst::SignIn() {
    SendLogin([this](const cServiceResult& result) { LoginAnswered(result); });
}

void cVouchedPortalInst::LoginAnswered(const cServiceResult& result) {
    if (!mNameKey.empty() && has(result.data, mNameKey)) mUsername = asText(member(result.data, mNameKey));         // whatever the result
    if (result.result == cServiceResult::OK) return Accepted(result);
    if (result.result == cServiceResult::NOT_REGISTERED && !mHasRegistered) return Register();
    if (result.message == cServiceResult::BANNED) return onlineScreen().ShowBanned();
    throw cGameError(result.result == cServiceResult::AUTH_FAILED ? "AUTH_FAILED" : mRefusal);
}

void cVouchedPortalInst::Register() {
    mHasRegistered = true;
    cDataLogAmfMgr::GetInstance().LogSessionData(cDataLogAmfMgr::TYPE_REGISTER_STARTED);
    SendRegister({.DisplayName = NameAtSite()}, [this](const cServiceResult& result) {
        if (result.result == cServiceResult::OK) cDataLogAmfMgr::GetInstance().LogSessionData(cDataLogAmfMgr::TYPE_REGISTER_SUCCESS);
        LoginAnswered(result);
    });
}

void cVouchedPortalInst::ChooseName(cNameForm::ePortal portal, cNewPlayer player) {
    const auto send = [this, player = std::move(player)](const std::string& name, cAnswered done) {
        SendRegister({name, player.Age, player.Language, player.SessionId}, std::move(done));
    };
    onlineScreen().ShowNameChoice({portal, NameAtSite(), send, [this](const cServiceResult& result) { LoginAnswered(result); }});
}

std::string cVouchedPortalInst::LocalizePrice(int price) const { return replaceFirst(L(mPriceKey), "[price]", std::to_string(price)); }

void cVouchedPortalInst::PurchasePremiumItem(const std::string& identifier, cResultCB callback) {
    if (mPaymentPage) mPaymentPage->Purchase(identifier, std::move(callback));
    else callback({.result = std::string(cServiceResult::FAILED)});
}

void cVouchedPortalInst::AnswerPurchase(const cServiceResult& result) {
    if (const auto callback = std::exchange(mPurchaseCB, nullptr)) callback(result);
}

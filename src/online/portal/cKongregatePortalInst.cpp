/*
 * Handles Kongregate's side of signing in, statistics, purchases and invitations by passing them
 * on to the site's Api. SignIn connects first and then lets LogInUnlessGuest decide: a guest gets
 * a popup and the login waits for Api()->OnLogin, while anybody else goes on to
 * cVouchedPortalInst::SignIn. A purchase is paid for at the site and then looked up in the mailbox
 * through the service.
 */
#include "cKongregatePortalInst.h"
#include "cPlayerDataMgr.h"
#include "iOnlineScreen.h"
#include "texts.h"

void cKongregatePortalInst::SignIn() {
    mShowsGuestPopup = false;                           // a new start has closed it
    SubmitStat("initialized", 1);
    Api()->Connect();
    mIsConnected = true;
    LogInUnlessGuest();
}

void cKongregatePortalInst::LogInUnlessGuest() {
    if (Api()->IsGuest()) {
        // exchange returns the old value, so a second call for a guest whose popup is already open
        // ends here; otherwise the popup would be opened again.
        if (std::exchange(mShowsGuestPopup, true)) return;
        Api()->OnLogin = [this] { LogInUnlessGuest(); };
        return onlineScreen().ShowKongregateGuest([] { Api()->ShowSignInBox(); });
    }
    if (std::exchange(mShowsGuestPopup, false)) onlineScreen().HideKongregateGuest();
    cVouchedPortalInst::SignIn();
}

cJson cKongregatePortalInst::GetPortalUserData() const {
    if (!mIsConnected) return cJson::object();
    return {{"userId", Api()->GetUserId()}, {"userName", Api()->GetUsername()}};
}

void cKongregatePortalInst::SubmitStat(std::string_view name, int value) {
    // Before there is a PlayerDataMgr no flag can be asked, and the value goes out.
    if (cGlobals::PlayerDataMgr && cGlobals::PlayerDataMgr->IsPlayerFlagSet(ePlayerFlags::EXCLUDE_FROM_STATS)) return;
    if (Api()) Api()->SubmitStat(name, value);
}

void cKongregatePortalInst::PurchasePremiumItem(const std::string& identifier, cResultCB callback) {
    if (!HasTill()) return cVouchedPortalInst::PurchasePremiumItem(identifier, std::move(callback));
    mPurchaseCB = std::move(callback);
    const auto answer = [this](const cServiceResult& result) { AnswerPurchase(result); };
    Api()->PurchaseItems({identifier}, [this, answer](bool success) {
        if (success) mService.CheckMailboxForPurchases(Api()->GetUserId(), Api()->GetGameAuthToken(), answer);
        else answer({.result = std::string(cServiceResult::FAILED)});
    });
}

void cKongregatePortalInst::ShowEarnPremiumCurrencyPopup() {
    if (Api()) Api()->ShowKredPurchaseDialog("offers");
}

void cKongregatePortalInst::ShowInviteFriendsPopup(bool) {
    if (Api()) Api()->ShowInvitationBox(L("zera_invite_friends_popup_text"), "not_played");
}

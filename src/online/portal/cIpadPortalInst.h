#pragma once
#include "cFacebookJsBridge.h"
#include "cIOSPortalInst.h"
#include "cPaymentPage.h"
#include "iFacebookExtension.h"

// The accounts of the tablet edition: some by e-mail, some known to the operator, who is asked first.
class cIpadSyncService : public cIOSSyncService {
public:
    struct cOperatorUser {
        int Id = 0;
        std::string AccessToken;
    };
    void Login(const std::string& email, const std::string& password, cAnswered done) override { LoginEmail(email, password, std::move(done)); }
    void RegisterStage3(const std::string& email, const std::string& password, const cJson&, cAnswered done) override {
        RegisterEmail(email, password, std::move(done));
    }
    void LoginEmail(const std::string& email, const std::string& password, cAnswered done);
    void RegisterEmail(const std::string& email, const std::string& password, cAnswered done);
    void LoginZETUValidSession(const cOperatorUser& user, cAnswered done);
    void LoginZETUEmail(const std::string& email, const cOperatorUser& user, cAnswered done);
    void RegisterZETUEmail(const std::string& email, const cOperatorUser& user, cAnswered done);
    void LoginZETUFacebook(const std::string& facebookId, const cOperatorUser& user, cAnswered done);
    void RegisterZETUFacebook(const cFacebookPortalPlayer& player, const cOperatorUser& user, cAnswered done);
    void LoginZETUGuest(const std::string& guestToken, const cOperatorUser& user, cAnswered done);
    void UpdateZETUGuestAccountWithEmail(const std::string& guestToken, const cOperatorUser& user, const std::string& email, cAnswered done);
    void PurchaseInAppItem(const std::string& item, const std::string& receipt, bool flag, cAnswered done);
};

// The tablet edition of a mobile operator. Besides an e-mail address, a player may have an account with Facebook, or none at
// all: a guest is known by what lies on his device. All of that goes through the device's extension.
class cIpadPortalInst : public cIOSPortalInst {
public:
    static cIpadPortalInst& Current();                  // throws where the player came another way

    // Identifiers that Facebook and AdColony issue for the game.
    static inline std::string IPAD_FACEBOOK_APP_IP, IPAD_AD_COLONY_APP_IP, IPAD_AD_COLONY_FIRST_BATTLE_AD, IPAD_AD_COLONY_FOURTH_BATTLE_AD,
        IPAD_AD_COLONY_SEVENTH_BATTLE_AD;
    using cDoneCB = std::function<void()>;
    using cErrorCB = std::function<void(const std::string& error)>;             // in the player's language

    explicit cIpadPortalInst(const cJson& options);
    void Initialize() override;
    static std::string GetDeviceLanguage();             // as the game calls it

    // ---- accounts
    void Login(cLoginCB callback) override;
    void Register(const std::string& email, const std::string& password, cResultCB callback) override;
    void ReportRegistration() override;
    void IpadLoginSuccess(const cServiceResult& result, cLoginCB callback);     // by e-mail
    void LoginFacebook(cDoneCB success, cErrorCB error);
    void LoginAsGuest(cDoneCB success, cErrorCB error);
    static bool DoesGuestAccountExist();                // on this device
    static void ClearGuestInfo();
    bool IsGuestAccount() const override { return mIsGuestAccount; }
    void ShowUpdateGuestAccountPopup() override;
    void UpdateGuestAccountWithEmail(const std::string& email, const std::string& password, cDoneCB success, cErrorCB error);
    static void UpdateGuestWithEmailSuccess();          // says so
    bool CanLogout() const override;
    void Logout(cDoneCB callback) override;
    cJson GetPortalUserData() const override;

    // ---- real money
    void GetPremiumItemsCost(const std::vector<std::string>& identifiers, std::function<void(const cPriceList&)> callback) override {
        cPortalInst::GetPremiumItemsCost(identifiers, std::move(callback));
    }
    void PurchasePremiumItem(const std::string& identifier, cResultCB callback) override;
    bool HasTill() const override { return cPaymentPage::IsThere() || cIOSPortalInst::HasTill(); }

    // ---- friends on Facebook
    bool CanInviteFriends() const override { return bool(mFacebookUser); }
    void ShowInviteFriendsPopup(bool) override;
    void SocialQueueAppRequest(const std::vector<std::string>& requestIds) override;
    void SocialProcessQueuedAppRequests() override;

    std::string PlayerNameRestrictString() const override;
    std::string GuildNameRestrictString() const override { return PlayerNameRestrictString(); }

private:
    using cOperatorUser = cIpadSyncService::cOperatorUser;
    struct cWaiting {                                   // for the end of one operation; called at most once
        cDoneCB Success;
        cErrorCB Error;
        void Succeed();
        void Fail(const std::string& error = {});       // none: the login did not work
    };
    cIpadSyncService& Accounts() { return static_cast<cIpadSyncService&>(*mService); }
    void OpenFacebook(std::function<void(bool isOpen)> then);
    void GetFacebookProfile(const char* fields, std::function<void(bool isKnown)> then);
    void FacebookAnswered(const cServiceResult& result, const cOperatorUser& user, bool isRegistration);
    void Judge(const cServiceResult& result, cWaiting& waiting, bool isGuest);
    void LoggedOut();
    void Purchase(const std::string& identifier, cResultCB callback);

    std::optional<cPaymentPage> mPaymentPage;
    cWaiting mFacebookLogin, mGuestLogin, mUpdateGuest;
    cResultCB mRegisterCB;
    cDoneCB mLogoutCB;
    std::shared_ptr<cFacebookPortalPlayer> mFacebookUser;
    std::vector<std::string> mQueuedAppFriendRequestIds;
    bool mIsGuestAccount = false;
    bool mAwaitsOperator = false;                       // two taps bring two answers, but only one login
};

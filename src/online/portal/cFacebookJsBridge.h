#pragma once
#include "cPortalInst.h"

// Somebody on Facebook.
struct cFacebookPortalPlayer : cPortalPlayer {
    cFacebookPortalPlayer(const cJson& profile, bool isAppUser, std::string accessToken = {});          // as Facebook tells it
    std::string GetPortalId() const override { return FBID; }
    std::string QuorvansLocalizationName() const;       // the game's language for his locale
    std::string FBID, FbLocale, FbGender;
    std::string FbAccessToken;                          // of the player himself
};

// Speaks with the script of the Facebook page around the game. Each kind of question has one place for a callback, where the
// next one takes over; some stay there after the answer, because the page may answer again.
class cFacebookJsBridge {
public:
    using cMessagesCB = std::function<void(const cJson& mailboxMessages)>;
    using cFriendsCB = std::function<void(const cPortalPlayers&)>;
    using cSelfCB = std::function<void(std::shared_ptr<cFacebookPortalPlayer>)>;
    using cResultCB = std::function<void(bool isGood, const cJson& result)>;

    explicit cFacebookJsBridge(cMessagesCB wallPostProcessedReward);
    static std::string PageAddress();

    void WaitForApiReady(std::function<void()> callback);
    void GetSelfData(cSelfCB callback);
    void GetInvitableFriends(cFriendsCB callback);
    void GetGameFriends(cFriendsCB callback);
    void Purchase(const std::string& identifier, cResultCB callback);
    void ProcessWallPostReward(const std::string& pageAddress, const std::string& action, cResultCB callback);
    void GetInboxMessageCount(std::function<void(int)> callback);
    // Of the options only those with a value go out. The answer is null where the player has thought better of it.
    void SendRequest(const std::string& title, const std::string& message, const std::string& type, const cJson& options, cMessagesCB callback);
    void ShowInbox(std::function<bool(const cJson& mailboxMessages)> callback);
    void UpdateLanguage();
    void CheckMail();

private:
    void HearAnswers();
    void HearWishes();
    void ApiIsReady();

    const cMessagesCB mWallPostProcessedReward;
    bool mIsApiReady = false;
    std::function<void()> mApiReadyCB;
    cSelfCB mSelfDataCB;
    cFriendsCB mFriendsCB;
    cResultCB mPurchaseCB, mWallPostCB;
    cMessagesCB mSendRequestCB;
    std::function<bool(const cJson&)> mInboxCB;
    std::function<void(int)> mInboxCountCB;
};

#pragma once
#include "json.h"
#include <functional>
#include <map>
#include <string>
#include <string_view>

// The maker's own extension of a device: the only way to the operator's accounts, to advertisements and to a few services of
// the device. Without its device side nothing happens, and nobody is called.
class QuorvansExtension {
public:
    QuorvansExtension() = delete;
    static constexpr std::string_view EXTENSION_ID = "zod.uzudadivuvuvivozuri.RodavozeZizovodod";

    // The device side. It takes an operation and its arguments, gives what is known at once, and tells the rest by events.
    static inline std::function<cJson(std::string_view operation, const cJson& arguments)> Device;
    static void StatusEvent(std::string_view code, const cJson& arguments);
    static bool isSupported() { return bool(Device); }

    using cDoneCB = std::function<void()>;
    using cTextCB = std::function<void(std::string text)>;          // an error, or the zone of an advertisement
    using cOperatorCB = std::function<void(int userId, std::string accessToken)>;

    // ---- the operator's accounts
    static bool ZETUInitialize(bool on);
    static bool ZETUIsLoggedIn(cDoneCB success, cTextCB error);
    static bool ZETULogin(const std::string& email, const std::string& password, cOperatorCB success, cTextCB error);
    static bool ZETULoginFacebook(const std::string& facebookId, const std::string& facebookToken, cOperatorCB success, cTextCB error);
    static bool ZETURegister(const std::string& email, const std::string& password, cOperatorCB success, cTextCB error);
    static bool ZETULogout(cDoneCB success, cTextCB error);
    static bool ZETUForgotPassword(const std::string& email, cDoneCB success, cTextCB error);
    static bool ZETUIsGuest(cDoneCB success, cTextCB error);
    static void ZETUGuestLogin(const std::string& accessToken, int userId, int unused, cOperatorCB success, cTextCB error);
    static void ZETUUserUpdate(const std::string& email, const std::string& password, cOperatorCB success, cTextCB error);
    static std::string GenerateGuestSecret();
    static void ZETULoginEvent();
    static void ZETURegisterEvent();
    static void ZETUTutorialCompleteEvent();
    static void YYPlatformLogin();

    // ---- advertisements
    static void ChartBoostShowInterstitial(cDoneCB closed);
    static void ChartBoostShowMoreApps();
    static void AdColonyInitialize(int number, const std::string& text, const cJson& zones, cTextCB zoneReady);
    static void AdColonyTriggerVideo(const std::string& zone, cTextCB started, cTextCB finished);
    using cRewardCB = std::function<void(bool isGranted, std::string currency, int amount, std::string zone)>;
    static void AdColonyTriggerV4VC(const std::string& zone, cTextCB started, cTextCB finished, cRewardCB reward);

    // ---- the device
    enum eRateButton { BUTTON_INDEX_CANCEL, BUTTON_INDEX_RATE, BUTTON_INDEX_REMIND };
    struct cRateTexts { std::string Title, Message, Rate, Remind, Cancel; };
    static void ShowRatePopup(const cRateTexts& texts, std::function<void(int button)> callback);
    static void GoToAppPage(const std::string& appId);
    static void PurchaseEvent(const std::string& item, const std::string& price);
    static bool CanOpenUrl(const std::string& address);
    static void BeginReachability(const std::string& host, cDoneCB connected, cDoneCB disconnected);
    static std::string GetDeviceLanguage();             // two letters
    static std::string Decrypt(const std::string& text, const std::string& key);
};

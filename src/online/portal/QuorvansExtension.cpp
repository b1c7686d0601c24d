#include "QuorvansExtension.h"

using cEventCB = std::function<void(const cJson& arguments)>;
using cEvents = std::vector<std::pair<const char*, cEventCB>>;
static std::map<std::string, cEventCB, std::less<>> callbacks;      // by the code of the event: the last one who asked

void QuorvansExtension::StatusEvent(std::string_view code, const cJson& arguments) {
    const auto found = callbacks.find(code);
    if (found == callbacks.end()) return;
    const cEventCB callback = found->second;            // it may ask for the next thing
    callback(arguments);
}

static cJson ask(std::string_view operation, const cJson& arguments = cJson::array(), const cEvents& events = {}) {
    if (!QuorvansExtension::Device) return nullptr;
    for (const auto& [code, callback] : events) callbacks[code] = callback;
    return QuorvansExtension::Device(operation, arguments);
}

// Hands over an event's arguments one by one.
static void read(const cJson& argument, bool& value) { value = asFlag(argument); }
static void read(const cJson& argument, int& value) { value = asInt(argument); }
static void read(const cJson& argument, std::string& value) { value = asText(argument); }
template <class... Values> static cEventCB hear(std::function<void(Values...)> callback) {
    return [callback = std::move(callback)](const cJson& arguments) {
        std::tuple<Values...> values;
        std::apply([&](auto&... value) {
            [[maybe_unused]] std::size_t place = 0;
            (read(member(arguments, place++), value), ...);
        }, values);
        std::apply(callback, std::move(values));
    };
}

// ---- the operator's accounts

bool QuorvansExtension::ZETUInitialize(bool on) { return asFlag(ask("ZETUInitialize", cJson::array({on}))); }
bool QuorvansExtension::ZETUIsLoggedIn(cDoneCB success, cTextCB error) {
    return asFlag(ask("ZETUIsLoggedIn", cJson::array(), {{"zetuLogInSuccess", hear(success)}, {"zetuIsNotLoggedIn", hear(error)}}));
}
bool QuorvansExtension::ZETULogin(const std::string& email, const std::string& password, cOperatorCB success, cTextCB error) {
    return asFlag(ask("ZETULogin", {email, password}, {{"zetuLogInSuccess", hear(success)}, {"zetuLogInFailed", hear(error)}}));
}
bool QuorvansExtension::ZETULoginFacebook(const std::string& facebookId, const std::string& facebookToken, cOperatorCB success, cTextCB error) {
    return asFlag(ask("ZETULoginFacebook", {facebookId, facebookToken}, {{"zetuLogInSuccess", hear(success)}, {"zetuLogInFailed", hear(error)}}));
}
bool QuorvansExtension::ZETURegister(const std::string& email, const std::string& password, cOperatorCB success, cTextCB error) {
    return asFlag(ask("ZETURegister", {email, password}, {{"zetuRegisterSuccess", hear(success)}, {"zetuRegisterFailed", hear(error)}}));
}
bool QuorvansExtension::ZETULogout(cDoneCB success, cTextCB error) {
    return asFlag(ask("ZETULogout", cJson::array(), {{"zetuLogoutSuccess", hear(success)}, {"zetuLogoutFailed", hear(error)}}));
}
bool QuorvansExtension::ZETUForgotPassword(const std::string& email, cDoneCB success, cTextCB error) {
    return asFlag(ask("ZETUForgotPassword", cJson::array({email}), {{"zetuForgotPasswordSuccess", hear(success)}, {"zetuForgotPasswordError", hear(error)}}));
}
bool QuorvansExtension::ZETUIsGuest(cDoneCB success, cTextCB error) {
    return asFlag(ask("ZETUIsGuest", cJson::array(), {{"zetuIsGuestSuccess", hear(success)}, {"zetuIsGuestError", hear(error)}}));
}
void QuorvansExtension::ZETUGuestLogin(const std::string& accessToken, int userId, int unused, cOperatorCB success, cTextCB error) {
    ask("ZETUGuestLogin", {accessToken, userId, unused}, {{"zetuGuestLoginSuccess", hear(success)}, {"zetuGuestLoginError", hear(error)}});
}
void QuorvansExtension::ZETUUserUpdate(const std::string& email, const std::string& password, cOperatorCB success, cTextCB error) {
    ask("ZETUUserUpdate", {email, password}, {{"zetuUpdateUserSuccess", hear(success)}, {"zetuUpdateUserError", hear(error)}});
}
std::string QuorvansExtension::GenerateGuestSecret() { return asText(ask("GenerateGuestSecret")); }
void QuorvansExtension::ZETULoginEvent() { ask("ZETULoginEvent"); }
void QuorvansExtension::ZETURegisterEvent() { ask("ZETURegisterEvent"); }
void QuorvansExtension::ZETUTutorialCompleteEvent() { ask("ZETUTutorialCompleteEvent"); }
void QuorvansExtension::YYPlatformLogin() { ask("YYPlatformLogin"); }

// ---- advertisements

void QuorvansExtension::ChartBoostShowInterstitial(cDoneCB closed) {
    ask("ChartBoostShowInterstitial", cJson::array(), {{"chartboostInsterstitialClosed", hear(closed)}});
}
void QuorvansExtension::ChartBoostShowMoreApps() { ask("ChartBoostShowMoreApps"); }
void QuorvansExtension::AdColonyInitialize(int number, const std::string& text, const cJson& zones, cTextCB zoneReady) {
    ask("AdColonyInitialize", {number, text, zones}, {{"adColonyZoneReady", hear(zoneReady)}});
}
void QuorvansExtension::AdColonyTriggerVideo(const std::string& zone, cTextCB started, cTextCB finished) {
    ask("AdColonyTriggerVideo", cJson::array({zone}), {{"adColonyAdStartedInZone", hear(started)}, {"adColonyAdFinishedInZone", hear(finished)}});
}
void QuorvansExtension::AdColonyTriggerV4VC(const std::string& zone, cTextCB started, cTextCB finished, cRewardCB reward) {
    ask("AdColonyTriggerV4VC", cJson::array({zone}),
        {{"adColonyAdStartedInZone", hear(started)}, {"adColonyAdFinishedInZone", hear(finished)}, {"adColonyV4VCAdCompelte", hear(reward)}});
}

// ---- the device

void QuorvansExtension::ShowRatePopup(const cRateTexts& texts, std::function<void(int)> callback) {
    ask("ShowRatePopup", {texts.Title, texts.Message, texts.Rate, texts.Remind, texts.Cancel},
        {{"alertButtonClicked", hear(callback)}, {"dismissWithButton", hear(callback)}});
}
void QuorvansExtension::GoToAppPage(const std::string& appId) { ask("GoToAppPage", cJson::array({appId})); }
void QuorvansExtension::PurchaseEvent(const std::string& item, const std::string& price) { ask("PurchaseEvent", {item, price}); }
bool QuorvansExtension::CanOpenUrl(const std::string& address) { return asFlag(ask("CanOpenUrl", cJson::array({address}))); }
void QuorvansExtension::BeginReachability(const std::string& host, cDoneCB connected, cDoneCB disconnected) {
    ask("BeginReachability", cJson::array({host}),
        {{"quorvansExtensionConnected", hear(connected)}, {"quorvansExtensionDisconnected", hear(disconnected)}});
}
std::string QuorvansExtension::GetDeviceLanguage() { return asText(ask("GetDeviceLanguage")); }
std::string QuorvansExtension::Decrypt(const std::string& text, const std::string& key) { return asText(ask("Decrypt", {text, key})); }

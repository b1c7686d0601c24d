#include "cWebCalls.h"
#include "amf3.h"
#include "bytes.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cVisit.h"
#include "clock.h"
#include "rotation.h"
#include <boost/asio/post.hpp>
#include <iostream>
#include <sodium.h>

namespace {
constexpr std::string_view GAME = "cQuorvansSyncService", ACCOUNTS = "cQuorvansIpadSyncService",
    SESSIONS = "cQuorvansDataLogService", ERRORS = "cQuorvansErrorLogService", TUTORIALS = "cQuorvansTutorialLogService";

// Ends a call with a result that is not "OK".
struct cRefusal {
    std::string_view Result;
    std::string Message;
};
[[noreturn]] void refuse(std::string message) { throw cRefusal{cServiceResult::FAILED, std::move(message)}; }

cJson typedResult(const cServiceResult& result) {
    return {{AMF_CLASS, "cServiceResult"}, {"result", result.result}, {"message", result.message}, {"data", result.data},
            {"serverTime", unixTime()}};
}
cJson fault(std::string_view text) {
    return {{"faultCode", "Server.Processing"}, {"faultString", text}, {"faultDetail", ""}};
}

void checkClientVersion(const cJson& version) {
    if (asInt(version) != cConstants::QUORVANS_CLIENT_VERSION) throw cRefusal{cServiceResult::WRONG_VERSION, ""};
}

// Argon2id with 19 MiB and two rounds: some 20 ms for an honest player, an expensive guess for a thief.
constexpr std::size_t HASH_MEMORY = 19 << 20;
constexpr int HASH_ROUNDS = 2;
std::string hashPassword(const std::string& digest) {
    std::string hash(crypto_pwhash_STRBYTES, '\0');
    if (crypto_pwhash_str(hash.data(), digest.data(), digest.size(), HASH_ROUNDS, HASH_MEMORY) != 0) return {};
    return hash.c_str();
}
bool isPassword(const std::string& digest, const std::string& hash) {
    return crypto_pwhash_str_verify(hash.c_str(), digest.data(), digest.size()) == 0;
}

bool isEmail(std::string_view text) {
    const std::size_t at = text.find('@');
    return at != 0 && at != std::string_view::npos && at + 1 < text.size() && text.size() <= 254 &&
           text.find_first_of(" \t\r\n") == std::string_view::npos;
}
bool isPlayerName(std::string_view name) {
    constexpr std::string_view ALLOWED = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_-";
    return name.size() >= cConstants::USERNAME_MIN_LENGTH && name.size() <= cConstants::USERNAME_MAX_LENGTH &&
           name.find_first_not_of(ALLOWED) == std::string_view::npos;
}
}

// ------------------------------------------------------------------ calls and replies
cWebCalls::cWebCalls(cStore& store, boost::asio::io_context& loop, std::string siteAddress, int gamePort)
    : mStore(store), mLoop(loop), mSiteAddress(std::move(siteAddress)), mGamePort(gamePort) {
    OfferAccounts();
    OfferGame();
    OfferLogs();
}

void cWebCalls::Answer(std::string_view bytes, const std::string& caller, cSend send) {
    const cAmfMessage message = decodeAmfMessage(bytes);
    const auto answer = [to = message.Response, send = std::move(send)](const char* how, cJson body) {
        send(encodeAmfReply({to + how, "null", std::move(body)}));
    };
    const auto method = mMethods.find(message.Target);
    if (method == mMethods.end()) return answer("/onStatus", fault("There is no method " + message.Target));
    const auto reply = [answer](const cServiceResult& result) { answer("/onResult", typedResult(result)); };
    try {
        method->second({message.Body, caller}, reply);
    } catch (const cRefusal& refusal) {
        reply({std::string(refusal.Result), refusal.Message});
    } catch (const std::exception& error) {
        std::cerr << message.Target << ": " << error.what() << std::endl;
        answer("/onStatus", fault("The call could not be carried out"));
    }
}

// For everyone: the method returns the reply's data.
template<class Method> void cWebCalls::Open(std::string_view service, std::string_view name, Method method) {
    mMethods[std::string(service) + '.' + std::string(name)] = [method](const cCall& call, const cReply& reply) {
        reply({.data = method(call)});
    };
}

// For the player whose id and token come first. What the method changes is kept before the reply leaves.
template<class Method> void cWebCalls::SignedIn(std::string_view service, std::string_view name, Method method) {
    mMethods[std::string(service) + '.' + std::string(name)] = [this, method](const cCall& call, const cReply& reply) {
        const int player = asInt(call[0]);
        if (!mStore.IsSignedIn(player, asText(call[1]))) throw cRefusal{cServiceResult::AUTH_FAILED, ""};
        cServiceResult result;
        mStore.Change(player, [&](cAccount& account) {
            account.CatchUpEnergy(unixTime());
            result.data = method(account, cCall{call.Arguments, call.Caller, 2});
        });
        reply(result);
    };
}

template<class Work, class Done> void cWebCalls::OnWorker(Work work, Done done) {
    boost::asio::post(mWorkers, [this, work = std::move(work), done = std::move(done)] {
        boost::asio::post(mLoop, [done, result = work()] { done(result); });
    });
}

// ------------------------------------------------------------------ accounts
void cWebCalls::OfferAccounts() {
    const auto name = [](const char* method) { return std::string(ACCOUNTS) + '.' + method; };
    mMethods[name("Login")] = [this](const cCall& call, cReply reply) { Login(call, std::move(reply)); };
    mMethods[name("RegisterStage3")] = [this](const cCall& call, cReply reply) { Register(call, std::move(reply)); };
    Open(ACCOUNTS, "CheckIfUsernameExists", [this](const cCall& call) -> cJson {
        if (!isPlayerName(asText(call[0])) || mStore.IsNameTaken(asText(call[0]))) refuse("");
        return nullptr;
    });
    // No mail leaves this server, and so nobody can have got a link from one.
    Open(ACCOUNTS, "SendForgotPasswordEmail", [](const cCall&) -> cJson { refuse("EMAIL_ERROR"); });
    Open(ACCOUNTS, "RegisterStage2", [](const cCall&) -> cJson { refuse("This link is not valid."); });
    Open(ACCOUNTS, "VerifyResetPassword", [](const cCall&) -> cJson { refuse("This link is not valid."); });
    Open(ACCOUNTS, "ResetPassword", [](const cCall&) -> cJson { refuse("INVALID_TOKEN"); });
    // No device store vouches for purchases here.
    SignedIn(ACCOUNTS, "AndroidPurchaseInAppItem", [](cAccount&, const cCall&) -> cJson { refuse(""); });
    SignedIn(ACCOUNTS, "CheckMailboxForPurchases", [](cAccount& account, const cCall&) -> cJson {
        return {{"mailbox", account.Mailbox}};
    });
}

void cWebCalls::Login(const cCall& call, cReply reply) {
    checkClientVersion(call[2]);
    const auto credentials = mStore.FindCredentials(asText(call[0]));
    if (!credentials) refuse("The e-mail address or the password is wrong.");
    OnWorker([digest = asText(call[1]), hash = credentials->PasswordHash] { return isPassword(digest, hash); },
             [this, player = credentials->Id, caller = call.Caller, reply](bool isRight) {
                 if (isRight) return reply(Welcome(player, caller));
                 reply({std::string(cServiceResult::FAILED), "The e-mail address or the password is wrong."});
             });
}

void cWebCalls::Register(const cCall& call, cReply reply) {
    const std::string email = asText(call[0]), digest = asText(call[1]), language = asText(member(call[3], "language"));
    checkClientVersion(member(call[3], "clientVersion"));
    if (!isEmail(email) || digest.empty()) refuse("NOT_VALID");
    if (mStore.FindCredentials(email)) refuse("EMAIL_ALREADY_REGISTERED");
    OnWorker([digest] { return hashPassword(digest); },
             [this, email, language, caller = call.Caller, reply](const std::string& hash) {
                 cAccount account;
                 account.Name = NewName();
                 account.Registered = account.EnergyTimestamp = unixTime();
                 cVisit::Begin(account);
                 if (std::ranges::count(cGlobals::GameData->Languages, language)) account.Language = language;
                 const auto player = hash.empty() ? std::nullopt : mStore.Register(email, hash, account);
                 if (player) return reply(Welcome(*player, caller));
                 reply({std::string(cServiceResult::FAILED), hash.empty() ? "" : "EMAIL_ALREADY_REGISTERED"});
             });
}

std::string cWebCalls::NewName() {
    constexpr std::array FIRST{"Bold", "Bright", "Calm", "Clever", "Lucky", "Merry", "Quick", "Silent", "Sly", "Wild"};
    constexpr std::array SECOND{"Badger", "Falcon", "Fox", "Heron", "Lynx", "Otter", "Raven", "Stag", "Toad", "Wolf"};
    const auto draw = [](std::size_t count) { return randombytes_uniform(std::uint32_t(count)); };
    for (;;) {
        const std::string name = std::string(FIRST[draw(FIRST.size())]) + SECOND[draw(SECOND.size())] + std::to_string(draw(10000));
        if (!mStore.IsNameTaken(name)) return name;
    }
}

cServiceResult cWebCalls::Welcome(int player, const std::string& caller) {
    const std::string token = mStore.StartSession(player);
    const cJson record = mStore.Record(player);
    cServiceResult result;
    mStore.Change(player, [&](cAccount& account) {
        account.CatchUpEnergy(unixTime());
        result.data = {
            {"language", account.Language}, {"id", player}, {"token", token}, {"ip", caller}, {"timezoneOffset", 0},
            {"tutorialData", {-1, 0, cJson::array()}}, {"featuredData", featuredOffers()}, {"firstLogin", record.is_null()},
            {"currencyData", account.CurrencyData()}, {"displayName", account.Name}, {"serverTime", unixTime()},
            {"mailbox", account.Mailbox}, {"rotatingHeroes", rotatingHeroes(unixTime())}, {"vipData", {0, 0, 0}}};
        if (record.is_null()) return;
        result.data.update({{"playerData", record}, {"flags", account.Flags}, {"achievements", cJson::array()},
                            {"purchases", cJson::object()}, {"heroStars", cJson::object()},
                            {"dailyData", {{"eligibleForRandomReward", false}, {"monthlyLogins", 0}}}});
    });
    return result;
}

// ------------------------------------------------------------------ the game
void cWebCalls::OfferGame() {
    Open(GAME, "GetGameUrls", [this](const cCall& call) -> cJson {
        checkClientVersion(call[0]);
        return {{"webServerUrl", mSiteAddress}, {"smartfoxUrl", "127.0.0.1"}, {"smartfoxPort", mGamePort},
                {"smartfoxBlueboxPort", mGamePort}, {"dataUrl", mSiteAddress}};
    });
    Open(GAME, "GetNews", [](const cCall&) -> cJson { return {{"news", "<rss version=\"2.0\"><channel></channel></rss>"}}; });

    SignedIn(GAME, "InitializePlayerData", [this](cAccount& account, const cCall& call) -> cJson {
        if (!call[0].is_array() || !mStore.Record(account.Id).is_null()) refuse("");
        mStore.SaveRecord(account.Id, call[0]);
        return {{"currencyData", account.CurrencyData()}, {"flags", account.Flags}};
    });
    SignedIn(GAME, "SetPlayerData", [this](cAccount& account, const cCall& call) -> cJson {
        if (!call[0].is_array() || call[0].empty()) refuse("");
        mStore.SaveRecord(account.Id, call[0]);
        account.Confirm(asInts(call[1]));
        return {{"currencyData", account.CurrencyData()}};
    });
    SignedIn(GAME, "GetMailbox", [](cAccount& account, const cCall&) -> cJson { return {{"mailbox", account.Mailbox}}; });
    SignedIn(GAME, "GetRotatingHeroes", [](cAccount&, const cCall&) { return rotatingHeroes(unixTime()); });
    SignedIn(GAME, "GetFeaturedData", [](cAccount&, const cCall&) { return featuredOffers(); });
    SignedIn(GAME, "ChangeLanguage", [](cAccount& account, const cCall& call) -> cJson {
        const std::string language = asText(call[0]);
        if (!std::ranges::count(cGlobals::GameData->Languages, language)) refuse("");
        account.Language = language;
        return nullptr;
    });
    SignedIn(GAME, "IsPlayerNameAvailable", [this](cAccount&, const cCall& call) -> cJson {
        if (!isPlayerName(asText(call[0])) || mStore.IsNameTaken(asText(call[0]))) refuse("");
        return nullptr;
    });
}

// ------------------------------------------------------------------ logs: kept for the operator, never read by the server
void cWebCalls::OfferLogs() {
    const auto keep = [this](std::string_view service, const char* name) {
        Open(service, name, [this, name](const cCall& call) -> cJson {
            mStore.Log(name, call.Arguments);
            return nullptr;
        });
    };
    const auto keepSignedIn = [this](std::string_view service, const char* name) {
        SignedIn(service, name, [this, name](cAccount& account, const cCall& call) -> cJson {
            cJson content = cJson::array({account.Id});
            for (std::size_t i = call.Own; i < call.Arguments.size(); ++i) content.push_back(call.Arguments[i]);
            mStore.Log(name, content);
            return nullptr;
        });
    };
    keep(SESSIONS, "LogSession");
    keep(TUTORIALS, "LogNewPlayerTutorialState");
    keepSignedIn(SESSIONS, "LogData");
    for (const char* name : {"LogTutorialState", "PlayerSkippedTutorial"}) keepSignedIn(TUTORIALS, name);
    for (const char* name : {"LogLadderBattle", "LogWarBattle", "LogWorldMapBattle"}) keepSignedIn(GAME, name);
    // An error may strike before there is a player.
    mMethods[std::string(ERRORS) + ".LogError"] = [this](const cCall& call, const cReply& reply) {
        const bool isSignedIn = mStore.IsSignedIn(asInt(call[0]), asText(call[1]));
        mStore.Log("LogError", {isSignedIn ? asInt(call[0]) : -1, call[2], call[3]});
        reply({});
    };
}

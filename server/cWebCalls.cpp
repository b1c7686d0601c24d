#include "cWebCalls.h"
#include "amf3.h"
#include "bytes.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cVisit.h"
#include "cUtils.h"
#include "clock.h"
#include "daily.h"
#include "playerNames.h"
#include "rotation.h"
#include <boost/asio/post.hpp>
#include <iostream>
#include <sodium.h>

// Argon2id with 19 MiB and two rounds: some 20 ms for an honest player, an expensive guess for a thief.
constexpr std::size_t HASH_MEMORY = 19 << 20;
constexpr int HASH_ROUNDS = 2;
std::string hashPassword(const std::string& digest) {
    std::string hash(crypto_pwhash_STRBYTES, '\0');
    if (crypto_pwhash_str(hash.data(), digest.data(), digest.size(), HASH_ROUNDS, HASH_MEMORY) != 0) return {};
    return hash.c_str();
}

namespace {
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

constexpr const char* WRONG_LOGIN = "The e-mail address or the password is wrong.";

bool isPassword(const std::string& digest, const std::string& hash) {
    return crypto_pwhash_str_verify(hash.c_str(), digest.data(), digest.size()) == 0;
}

bool isEmail(std::string_view text) {
    const std::size_t at = text.find('@');
    return at != 0 && at != std::string_view::npos && at + 1 < text.size() && text.size() <= 254 &&
           text.find_first_of(" \t\r\n") == std::string_view::npos;
}
}

// ------------------------------------------------------------------ calls and replies
cWebCalls::cWebCalls(cStore& store, boost::asio::io_context& loop, cPlaces places, std::map<int, int> goals)
    : mStore(store), mLoop(loop), mPlaces(std::move(places)), mGoals(std::move(goals)), mCodes(mPlaces.Codes), mPayments(store, mPlaces.StoreKey) {
    OfferAccounts();
    OfferGame();
    OfferRewards();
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
        reply({std::string(refusal.Result), refusal.Message, refusal.Data});
    } catch (const std::exception& error) {
        std::cerr << message.Target << ": " << error.what() << std::endl;
        answer("/onStatus", fault("The call could not be carried out"));
    }
}

void cWebCalls::Open(std::string_view service, const char* name, std::function<cJson(const cCall&)> method) {
    mMethods[std::string(service) + name] = [method = std::move(method)](const cCall& call, const cReply& reply) {
        reply({.data = method(call)});
    };
}

void cWebCalls::SignedIn(std::string_view service, const char* name, std::function<cJson(cAccount&, const cCall&)> method) {
    mMethods[std::string(service) + name] = [this, method = std::move(method)](const cCall& call, const cReply& reply) {
        const int player = asInt(call[0]);
        if (!mStore.IsSignedIn(player, asText(call[1]))) throw cRefusal{cServiceResult::AUTH_FAILED, ""};
        cServiceResult result;
        mStore.Change(player, [&](cAccount& account) {
            if (account.Flags & ePlayerFlags::BANNED) throw cRefusal{cServiceResult::AUTH_FAILED, ""};
            account.CatchUp(unixTime());
            result.data = method(account, cCall{call.Arguments, call.Caller, 2});
        });
        reply(result);
    };
}

template<class Work, class Done> void cWebCalls::OnWorker(Work work, Done done) {
    constexpr int MOST_WAITING = 300;                   // the last one gets his answer before his patience ends
    if (mWaiting >= MOST_WAITING) refuse("The server is busy. Please try again in a moment.");
    ++mWaiting;
    boost::asio::post(mWorkers, [this, work = std::move(work), done = std::move(done)] {
        boost::asio::post(mLoop, [this, done, result = work()] {
            --mWaiting;
            done(result);
        });
    });
}

// ------------------------------------------------------------------ accounts
void cWebCalls::OfferAccounts() {
    const std::string accounts(ACCOUNTS);
    mMethods[accounts + "Login"] = [this](const cCall& call, cReply reply) { Login(call, std::move(reply)); };
    mMethods[accounts + "RegisterStage3"] = [this](const cCall& call, cReply reply) { Register(call, std::move(reply)); };
    Open(ACCOUNTS, "CheckIfUsernameExists", [this](const cCall& call) -> cJson {
        if (!IsNameFree(asText(call[0]))) refuse();
        return nullptr;
    });
    // No mail leaves this server, and so nobody can have got a link from one.
    Open(ACCOUNTS, "SendForgotPasswordEmail", [](const cCall&) -> cJson { refuse("EMAIL_ERROR"); });
    Open(ACCOUNTS, "RegisterStage2", [](const cCall&) -> cJson { refuse("This link is not valid."); });
    Open(ACCOUNTS, "VerifyResetPassword", [](const cCall&) -> cJson { refuse("This link is not valid."); });
    Open(ACCOUNTS, "ResetPassword", [](const cCall&) -> cJson { refuse("INVALID_TOKEN"); });
    SignedIn(ACCOUNTS, "AndroidPurchaseInAppItem", [this](cAccount& account, const cCall& call) -> cJson {
        mPayments.Accept(account, asText(call[0]), asText(call[1]), asText(call[2]));
        return nullptr;
    });
    SignedIn(ACCOUNTS, "CheckMailboxForPurchases", [](cAccount& account, const cCall&) { return cPayments::Delivery(account); });
}

void cWebCalls::Login(const cCall& call, cReply reply) {
    checkClientVersion(call[2]);
    const auto credentials = mStore.FindCredentials(asText(call[0]));
    if (!credentials) refuse(WRONG_LOGIN);
    OnWorker([digest = asText(call[1]), hash = credentials->PasswordHash] { return isPassword(digest, hash); },
             [this, player = credentials->Id, caller = call.Caller, reply](bool isRight) {
                 const bool isBanned = isRight && mStore.Load(player).Flags & ePlayerFlags::BANNED;
                 if (isRight && !isBanned) return reply(Welcome(player, caller));
                 reply({std::string(cServiceResult::FAILED), isBanned ? "BANNED" : WRONG_LOGIN});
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

bool cWebCalls::IsNameFree(const std::string& name) {
    constexpr std::string_view ALLOWED = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789_-";
    return name.size() >= cConstants::USERNAME_MIN_LENGTH && name.size() <= cConstants::USERNAME_MAX_LENGTH &&
           name.find_first_not_of(ALLOWED) == std::string::npos && !mStore.FindPlayer(name);
}
std::string cWebCalls::NewName() {
    constexpr std::array FIRST{"Bold", "Bright", "Calm", "Clever", "Lucky", "Merry", "Quick", "Silent", "Sly", "Wild"};
    constexpr std::array SECOND{"Badger", "Falcon", "Fox", "Heron", "Lynx", "Otter", "Raven", "Stag", "Toad", "Wolf"};
    const auto draw = [](std::size_t count) { return randombytes_uniform(std::uint32_t(count)); };
    for (;;) {
        const std::string name = std::string(FIRST[draw(FIRST.size())]) + SECOND[draw(SECOND.size())] + std::to_string(draw(10000));
        if (IsNameFree(name)) return name;
    }
}

// The client counts those whose mail it has still to read.
static cJson purchasesOf(const cAccount& account) {
    std::map<std::string, int> purchases = account.Purchases;
    for (const cJson& entry : account.Mailbox) {
        const cMailboxMessageData message(entry);
        const auto paid = purchases.find(asText(member(message.Parameters, 2)));
        if (message.Type == cMailboxMessageData::MESSAGE_TYPE_PURCHASE && paid != purchases.end()) --paid->second;
    }
    return purchases;
}

cServiceResult cWebCalls::Welcome(int player, const std::string& caller) {
    const std::string token = mStore.StartSession(player);
    const cJson record = mStore.Record(player);
    cServiceResult result;
    mStore.Change(player, [&](cAccount& account) {
        cVisit::Begin(account);                         // the map may have had another first place
        cVisit::ForgiveClock(account);
        account.CatchUp(unixTime());
        const cJson daily = countLogin(account, unixTime());
        result.data = {
            {"language", account.Language}, {"id", player}, {"token", token}, {"ip", caller}, {"timezoneOffset", 0},
            {"tutorialData", {account.Tutorial, account.TutorialStep, account.TutorialsDone}},
            {"featuredData", featuredOffers(unixTime())}, {"firstLogin", record.is_null()},
            {"currencyData", account.CurrencyData()}, {"displayName", account.Name}, {"serverTime", unixTime()},
            {"mailbox", account.Mail()}, {"rotatingHeroes", rotatingHeroes(unixTime())}, {"vipData", account.VipData()}};
        if (record.is_null()) return;
        result.data.update({{"playerData", record}, {"flags", account.Flags}, {"achievements", account.Achievements},
                            {"purchases", purchasesOf(account)}, {"heroStars", account.HeroStars}, {"dailyData", daily}});
    });
    return result;
}

// ------------------------------------------------------------------ the game
void cWebCalls::Save(cAccount& account, const cJson& record) {
    constexpr std::size_t PORTRAIT = 2;                 // the one slot of the record that others see at once
    account.Portrait = asInt(member(record, PORTRAIT));
    mStore.SaveRecord(account.Id, record);
}

void cWebCalls::OfferGame() {
    Open(GAME, "GetGameUrls", [this](const cCall& call) -> cJson {
        checkClientVersion(call[0]);
        return {{"webServerUrl", mPlaces.Site}, {"smartfoxUrl", "127.0.0.1"}, {"smartfoxPort", mPlaces.GamePort},
                {"smartfoxBlueboxPort", mPlaces.HttpPort}, {"dataUrl", mPlaces.Site}};
    });
    Open(GAME, "GetNews", [this](const cCall&) -> cJson { return {{"news", readFile(mPlaces.News)}}; });

    SignedIn(GAME, "InitializePlayerData", [this](cAccount& account, const cCall& call) -> cJson {
        if (!call[0].is_array() || !mStore.Record(account.Id).is_null()) refuse();
        Save(account, call[0]);
        return {{"currencyData", account.CurrencyData()}, {"flags", account.Flags}};
    });
    SignedIn(GAME, "SetPlayerData", [this](cAccount& account, const cCall& call) -> cJson {
        if (!call[0].is_array() || call[0].empty()) refuse();
        Save(account, call[0]);
        account.Confirm(asInts(call[1]));
        return {{"currencyData", account.CurrencyData()}};
    });
    SignedIn(GAME, "GetMailbox", [](cAccount& account, const cCall&) -> cJson { return {{"mailbox", account.Mail()}}; });
    SignedIn(GAME, "GetRotatingHeroes", [](cAccount&, const cCall&) { return rotatingHeroes(unixTime()); });
    SignedIn(GAME, "GetFeaturedData", [](cAccount&, const cCall&) { return featuredOffers(unixTime()); });
    SignedIn(GAME, "ChangeLanguage", [](cAccount& account, const cCall& call) -> cJson {
        const std::string language = asText(call[0]);
        if (!std::ranges::count(cGlobals::GameData->Languages, language)) refuse();
        account.Language = language;
        return nullptr;
    });
    SignedIn(GAME, "IsPlayerNameAvailable", [this](cAccount&, const cCall& call) -> cJson {
        if (!IsNameFree(asText(call[0]))) refuse();
        return nullptr;
    });
}

// ------------------------------------------------------------------ logs: kept for the operator, never read by the server
void cWebCalls::Keep(std::string_view kind, const cJson& content) {
    constexpr std::size_t LONGEST = 64 << 10;
    if (content.dump().size() > LONGEST) refuse("This is too long for the log.");
    mStore.Log(kind, content);
}

void cWebCalls::OfferLogs() {
    const auto keep = [this](std::string_view service, const char* name) {
        Open(service, name, [this, name](const cCall& call) -> cJson {
            Keep(name, call.Arguments);
            return nullptr;
        });
    };
    const auto keepSignedIn = [this](std::string_view service, const char* name) {
        SignedIn(service, name, [this, name](cAccount& account, const cCall& call) -> cJson {
            cJson content = cJson::array({account.Id});
            for (std::size_t i = call.Own; i < call.Arguments.size(); ++i) content.push_back(call.Arguments[i]);
            Keep(name, content);
            return nullptr;
        });
    };
    keep(SESSIONS, "LogSession");
    keep(TUTORIALS, "LogNewPlayerTutorialState");
    keepSignedIn(SESSIONS, "LogData");
    for (const char* name : {"LogTutorialState", "PlayerSkippedTutorial"}) keepSignedIn(TUTORIALS, name);
    for (const char* name : {"LogLadderBattle", "LogWarBattle", "LogWorldMapBattle"}) keepSignedIn(GAME, name);
    // An error may strike before there is a player.
    mMethods[std::string(ERRORS) + "LogError"] = [this](const cCall& call, const cReply& reply) {
        const bool isSignedIn = mStore.IsSignedIn(asInt(call[0]), asText(call[1]));
        Keep("LogError", {isSignedIn ? asInt(call[0]) : -1, call[2], call[3]});
        reply({});
    };
}

// What stands around the game behind a portal: each notes what it is asked, and answers as the test says.
#pragma once
#include "portal/cWebPage.h"
#include "portal/iKongregateApi.h"
#include "portal/iZevuKit.h"

struct cTestPage : cWebPage {
    explicit cTestPage(std::string& told) : Told(told) {}
    cJson Call(const std::string& function, const cJson& arguments) override {
        Told += function + arguments.dump() + " ";
        if (const auto answer = Answers.find(function); answer != Answers.end()) answer->second(arguments);
        return nullptr;
    }
    std::map<std::string, std::function<void(const cJson& arguments)>> Answers;
    std::string& Told;
};

// The script of a Facebook page, which is ready at once and has one player with a friend.
struct cTestFacebookPage : cTestPage {
    explicit cTestFacebookPage(std::string& told) : cTestPage(told) {
        const auto say = [this](const char* function, const char* callback, const cJson& arguments) {
            Answers[function] = [this, callback, arguments](const cJson&) { Callbacks.at(callback)(arguments); };
        };
        const cJson friends{{"data", {{{"name", "Cleo"}, {"id", "f2"}, {"installed", true}}, {{"name", "Ben"}, {"id", "f3"}}}}};
        say("QFBJSB.setSWFObjectID", "apiIsReady", {true});
        say("QFBJSB.getSelfData", "getSelfDataCB", {{{"name", "Ada Fox"}, {"id", "f1"}, {"gender", "female"}, {"locale", "de_DE"}}, "t"});
        say("QFBJSB.getGameFriends", "getFriendsCB", cJson::array({friends}));
        say("QFBJSB.getInvitableFriends", "getFriendsCB", cJson::array({friends}));
        say("QFBJSB.getInboxMessageCount", "getInboxMessageCountCB", {2});
    }
};

struct cTestKongregate : iKongregateApi {
    explicit cTestKongregate(std::string& told) : Told(told) {}
    void Connect() override { Told += "connect "; }
    bool IsGuest() const override { return IsStranger; }
    void ShowSignInBox() override {
        IsStranger = false;
        OnLogin();
    }
    double GetUserId() const override { return 7; }
    std::string GetUsername() const override { return "fox"; }
    std::string GetGameAuthToken() const override { return "t"; }
    void SubmitStat(std::string_view name, int value) override { Told += std::string(name) + "=" + std::to_string(value) + " "; }
    void PurchaseItems(const std::vector<std::string>& identifiers, std::function<void(bool)> done) override {
        Told += "sells" + cJson(identifiers).dump() + " ";
        done(IsRich);
    }
    void ShowKredPurchaseDialog(const std::string& kind) override { Told += kind + " "; }
    void ShowInvitationBox(const std::string&, const std::string& filter) override { Told += "invite " + filter + " "; }
    bool IsStranger = false, IsRich = true;
    std::string& Told;
};

struct cTestZevuKit : iZevuKit {
    int SuccessCode() const override { return 1; }
    int BadRequestCode() const override { return 400; }
    void GetSelfId(std::function<void(int, const std::string&)> done) override { done(IdCode, "z7"); }
    void GetProfiles(const std::vector<std::string>& userIds, std::function<void(int, const std::vector<cProfile>&)> done) override {
        std::vector<cProfile> profiles;
        for (const std::string& id : userIds) profiles.push_back({id, "name of " + id, id + ".png"});
        done(ProfileCode, profiles);
    }
    void GetFriendIds(bool onlyAppUsers, std::function<void(int, const std::vector<std::string>&)> done) override {
        done(1, onlyAppUsers ? std::vector<std::string>{"owl"} : std::vector<std::string>{"owl", "cat"});
    }
    void CheckInput(const std::string& text, std::function<void(int, bool)> done) override { done(IdCode, text != "rude"); }
    static inline int IdCode = 1, ProfileCode = 1;
};

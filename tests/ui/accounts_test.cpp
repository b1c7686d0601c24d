// The screens between a letter and the game, and those on which a new player chooses his name.
#include "cShopTest.h"
#include "portal/cIOSPortalInst.h"
#include "portal/cPortalMgr.h"
#include "screens/login/cmpRegisterPlayerPopup.h"
#include "screens/login/sceneRegisterDotcomAccount.h"
#include "screens/login/sceneRegisterDotcomEmail.h"
#include "screens/login/sceneRegisterName.h"
#include "screens/login/sceneResetPasswordDotcom.h"
#include "screens/login/sceneVerifyAge.h"

class AccountScreens : public cShopTest {
protected:
    AccountScreens() { cPortalMgr::GetInstance().Initialize("ipad"); }
    ~AccountScreens() override {
        Popups().CloseGenericKivoComponentPopup();
        Scenes().PopStack(int(Scenes().StackSize()));
        cPortalMgr::End();
    }
    static cSceneMgr& Scenes() { return cSceneMgr::GetInstance(); }
    static cEmailSyncService& Service() { return static_cast<cEmailSyncService&>(cPortalMgr::GetInstance().Portal().Service()); }
    template <class Form> void Open(eSceneType type, Form form) { Scenes().ShowScene(type, std::make_shared<scenedataAccount<Form>>(std::move(form))); }
    static bool IsEnabled(const char* button) { return dynamic_cast<cKivoComponent&>(*app().stage->Find(button)).Enabled(); }
    static bool Reads(const std::string& words) { return Reads(*app().stage, words); }
    static bool Reads(const ui::Node& root, const std::string& words) {
        const auto* text = dynamic_cast<const ui::Text*>(&root);
        if (!root.visible) return false;
        return (text && text->Plain().find(words) != std::string::npos) ||
               std::ranges::any_of(root.Children(), [&](const auto& child) { return Reads(*child, words); });
    }
    void Answer(const std::string& message) {
        Services.Answer({cScriptedServices::Amf("/onResult", {{AMF_CLASS, "cServiceResult"}, {"result", message.empty() ? "OK" : "FAILED"},
                                                              {"message", message}, {"data", nullptr}, {"serverTime", 0}})});
    }
    std::string Call(const std::string& name) {         // its arguments; "" when nobody has asked
        for (const auto& [method, arguments] : Services.Calls())
            if (method.ends_with("." + name)) return arguments.dump();
        return "";
    }
};

TEST_F(AccountScreens, ANewPasswordIsTypedTwice) {
    Open<cResetPasswordForm>(SCENE_TYPE_RESET_PASSWORD, {"token", "rowan@example.org", &Service()});
    struct cCase { const char *Password, *Repetition; bool IsGood; };
    for (const cCase& c : std::initializer_list<cCase>{{"abc", "abc", false}, {"abcd", "", false}, {"abcd", "abcd", true}, {"abcde", "abcd", false}}) {
        Type("password", c.Password);
        Type("repeat_password", c.Repetition);
        EXPECT_EQ(IsEnabled("save"), c.IsGood) << c.Password;
    }
    Type("password", "lanterns");
    Type("repeat_password", "lante");
    app().stage->Focus(nullptr);
    ExpectPicture("new_password");
    Type("repeat_password", "lanterns");
    for (const auto& [refusal, words] : std::map<std::string, std::string>{{"INVALID_TOKEN", "no longer valid"}, {"DATA_NOT_FOUND", "found no account"}, {"odd", "did not work"}}) {
        Answer(refusal);
        Press("save");
        WaitFor([&] { return Popups().IsShowingPopup(); });
        EXPECT_TRUE(Reads(words)) << refusal;
        Popups().CloseGenericKivoComponentPopup();
        EXPECT_TRUE(IsEnabled("save")) << "he may try again";
    }
    EXPECT_EQ(Call("ResetPassword"), cJson({"token", cEmailSyncService::PasswordDigest("rowan@example.org", "lanterns")}).dump());
}

TEST_F(AccountScreens, ARefusedAccountSaysWhy) {
    Show(ui::New<cmpRegisterPlayerPopup>(accountForm::cTyped{.Email = "rowan@example.org", .Password = "den", .Confirmation = "den"}));
    Pass(2);
    for (const std::array<const char*, 2>& c : {std::array{"NOT_VALID", "not accepted"}, {"odd", "did not work"}, {"Too many new players today. Try again tomorrow.", "new players today"}}) {
        Answer(c[0]);
        Press("okay_button");
        WaitFor([&] { return Reads(c[1]); });
    }
}

TEST_F(AccountScreens, TheAgeIsConfirmedAndTheLanguageChosen) {
    cGlobals::GameData->Languages = {"eng", "ger"};
    std::string told;
    Open<cVerifyAgeForm>(SCENE_TYPE_VERIFY_AGE, {[&](int age, const std::string& language, int session) {
        told = std::to_string(age) + language + std::to_string(session) + (Scenes().CurrentScene() ? " too early" : "");
    }, 7});
    Press("next");
    EXPECT_EQ(told, "");
    Press("age");
    EXPECT_TRUE(IsEnabled("next"));
    ExpectPicture("age_check");
    Press("age");
    EXPECT_FALSE(IsEnabled("next"));
    Press("age");
    Press("next");
    EXPECT_EQ(told, "0eng7");
    cGlobals::GameData->Languages = {"eng"};
}

TEST_F(AccountScreens, ANameIsAskedForWhenItsFieldIsLeft) {
    const auto open = [this] {
        Open<cRegisterAccountForm>(SCENE_TYPE_REGISTER_DOTCOM_ACCOUNT, {"token", "rowan@example.org", "owl", 0, "eng", nullptr, &Service()});
    };
    open();
    Type("name", "Ro wan@");
    EXPECT_EQ(dynamic_cast<cKivoTextInput&>(*app().stage->Find("name")).Text(), "Rowan") << "what no name may hold cannot be typed";
    Answer("");
    Type("password", "lanterns");
    WaitFor([&] { return !Reads("Checking"); });
    Type("repeat_password", "lanterns");
    EXPECT_TRUE(IsEnabled("register"));
    Type("name", "Ro");
    Type("password", "lanterns");
    EXPECT_TRUE(Reads("At least 3"));
    EXPECT_EQ(Call("CheckIfUsernameExists"), R"(["Rowan"])");
    EXPECT_EQ(Call("CheckIfUsernameExists"), "") << "that is too short to ask";

    Type("name", "Rowan");
    Answer("");
    Press("password");
    WaitFor([&] { return IsEnabled("register"); });
    Answer("IN_USE");
    Press("register");
    WaitFor([&] { return Reads("Name taken"); });
    EXPECT_TRUE(IsEnabled("register"));
    app().stage->Focus(nullptr);
    ExpectPicture("create_account");
    EXPECT_NE(Call("RegisterByLink").find(R"(["token","rowan@example.org","owl",0,"eng","Rowan",")"), std::string::npos);
    Answer("EMAIL_ALREADY_REGISTERED");
    Press("register");
    WaitFor([&] { return Popups().IsShowingPopup(); });
    EXPECT_TRUE(Reads("has an account already"));
    Popups().CloseGenericKivoComponentPopup();

    Scenes().PopStack();
    open();
    Type("name", "Rowan");
    Call("");
    Scenes().PopStack();                                // the field loses the focus with its screen
    Pass(.1);
    EXPECT_EQ(Call("CheckIfUsernameExists"), "");
}

TEST_F(AccountScreens, AFormWithoutAnAnswerComesBackFilled) {
    for (const bool isFirst : {true, false}) {
        Open<cRegisterAccountForm>(SCENE_TYPE_REGISTER_DOTCOM_ACCOUNT, {"token", "rowan@example.org", "owl", 0, "eng", nullptr, &Service()});
        if (isFirst) {
            Type("password", "lanterns");
            Type("name", "Rowan");
            Press("repeat_password");                   // the server is asked about the name
            Scenes().PopStack();
        }
    }
    for (const auto& [field, text] : std::map<std::string, std::string>{{"name", "Rowan"}, {"password", "lanterns"}, {"repeat_password", ""}})
        EXPECT_EQ(dynamic_cast<cKivoTextInput&>(*app().stage->Find(field)).Text(), text);
    accountForm::Unanswered = std::nullopt;
}

TEST_F(AccountScreens, ALinkIsOrderedForARealAddress) {
    for (const char* good : {"rowan@example.org", "r@e.com", "0+a,b.c-_@a_b-c.d.info", "a@b..com"}) EXPECT_TRUE(sceneRegisterDotcomEmail::ValidateEmail(good)) << good;
    for (const char* bad : {"", "@e.com", ".a@e.com", "a@e", "a@.com", "a@e.c", "a@e.museum", "a@e.c0m", " a@e.com", "a@e.com ", "a b@e.com", "a@@e.com", "a.b"})
        EXPECT_FALSE(sceneRegisterDotcomEmail::ValidateEmail(bad)) << bad;
    EXPECT_FALSE(sceneRegisterDotcomEmail::ValidateEmail("a@" + std::string(100'000, 'b')));

    Scenes().ShowScene(SCENE_TYPE_REGISTER_DOTCOM_EMAIL, std::make_shared<scenedataRegisterDotcomEmail>("owl", 7, Service()));
    Type("email", "rowan");
    Press("register");
    EXPECT_TRUE(Reads("does not look like"));
    Type("email", "rowan@example.com");
    Answer("The server's own words.");
    Press("register");
    WaitFor([&] { return Reads("own words"); });
    Answer("");
    Press("register");
    WaitFor([&] { return Reads("Almost there"); });
    EXPECT_FALSE(IsEnabled("register"));
    app().stage->Focus(nullptr);
    ExpectPicture("send_link");
    Press("cancel");
    EXPECT_FALSE(Scenes().CurrentScene());
}

TEST_F(AccountScreens, FivePortalsLetTheirPlayersChooseAName) {
    for (const auto& [portal, name] : std::map<cNameForm::ePortal, std::string>{
             {cNameForm::ARMOR, "Armor"}, {cNameForm::FACEBOOK, "Facebook"}, {cNameForm::KONGREGATE, "Kongregate"},
             {cNameForm::NEWGROUNDS, "Newgrounds"}, {cNameForm::R2GAMES, "R2games"}}) {
        std::string asked, told;
        cBaseAmfService::cAnswered answer;
        const auto ask = [&](const std::string& wanted, cBaseAmfService::cAnswered done) { asked = wanted, answer = std::move(done); };
        const auto tell = [&](const cServiceResult& result) { told = result.message + (Scenes().CurrentScene() ? " too early" : ""); };
        Open<cNameForm>(sceneRegisterName::TypeFor(portal), {portal, "Ro", ask, tell});
        EXPECT_EQ(Scenes().CurrentScene()->ClassName(), "sceneRegister" + name);
        Press("register");
        EXPECT_TRUE(Reads("At least 3"));
        EXPECT_EQ(asked, "");
        Type("name", "Rowan");
        Press("register");
        EXPECT_EQ(asked, "Rowan");
        EXPECT_FALSE(IsEnabled("register"));
        answer({.result = "FAILED", .message = "This name belongs to another player."});
        app().stage->Focus(nullptr);
        ExpectPicture("choose_name");
        Press("register");
        answer({.message = "in"});
        EXPECT_EQ(told, "in");
    }
}

// Letters and their links: a new password, a new account, and what others may try meanwhile.
#include "cGameClient.h"
#include "cServerProcess.h"
#include <csignal>
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <sys/stat.h>
#include <thread>

namespace {
const std::string ACCOUNTS = "cQuorvansIpadSyncService.";
const cJson CLIENT{{"language", "eng"}, {"sessionId", 7}, {"clientVersion", 58}};

class Accounts : public testing::Test {
protected:
    Accounts() : mStore(std::filesystem::path(testing::TempDir()) / ("quorvans-accounts-" + std::to_string(getpid()))) { Start(); }
    ~Accounts() override {
        mServer.reset();
        std::filesystem::remove_all(mStore);
    }
    void Start() { mServer = std::make_unique<cServerProcess>(mStore); }

    std::string Say(const std::string& method, const cJson& arguments, const std::string& service = ACCOUNTS) {         // result and message
        const cJson result = cWebClient(mServer->Address()).Result(service + method, arguments);
        mData = member(result, "data");
        return asText(member(result, "result")) + " " + asText(member(result, "message"));
    }
    std::string Login(const std::string& email, const std::string& digest) { return Say("Login", {email, digest, 58}).substr(0, 3); }
    std::vector<std::filesystem::path> Letters() const {
        std::vector<std::filesystem::path> letters;
        if (std::filesystem::exists(mStore / "mail"))
            for (const auto& letter : std::filesystem::directory_iterator(mStore / "mail")) letters.push_back(letter.path());
        std::ranges::sort(letters);
        return letters;
    }
    std::string Token() const {                         // of the newest letter
        std::ifstream file(Letters().back());
        const std::string text{std::istreambuf_iterator<char>(file), {}};
        const std::size_t sign = text.find("Token=");
        return text.substr(sign + 6, text.find('\n', sign) - sign - 6);
    }
    std::string OrderPassword(const std::string& email) {
        mServer->ChangeStore("UPDATE links SET begun = 0"); // ten minutes have passed
        EXPECT_EQ(Say("SendForgotPasswordEmail", {email}), "OK ");
        return Token();
    }
    std::string OrderAccount(const std::string& email) {
        EXPECT_EQ(Say("RegisterStage1", {email, "owl", 7, 58}), "OK ");
        return Token();
    }
    std::string RegisterByLink(const std::string& token, const std::string& email, const std::string& name) {
        return Say("RegisterByLink", {token, email, "owl", 0, "eng", name, "digest", CLIENT});
    }

    const std::filesystem::path mStore;
    std::unique_ptr<cServerProcess> mServer;
    cJson mData;
};

TEST_F(Accounts, ALetterBringsANewPasswordOnce) {
    cWebClient fox(mServer->Address());
    fox.Register("fox@example.org");
    cGameClient game(fox);
    game.Login();
    EXPECT_EQ(Say("SendForgotPasswordEmail", {"cat@example.org"}), "FAILED NOT_FOUND");
    EXPECT_EQ(Say("SendForgotPasswordEmail", {"Fox@Example.org"}), "OK ");
    EXPECT_EQ(Say("SendForgotPasswordEmail", {"fox@example.org"}), "FAILED ALREADY_SENT");
    ASSERT_EQ(Letters().size(), 1u);
    struct stat letter{}, folder{};
    stat(Letters()[0].c_str(), &letter);
    stat((mStore / "mail").c_str(), &folder);
    EXPECT_EQ(letter.st_mode & 0777, 0600u);
    EXPECT_EQ(folder.st_mode & 0777, 0700u);

    const std::string token = Token();
    EXPECT_EQ(token.size(), 64u);
    EXPECT_EQ(Say("VerifyResetPassword", {"wrong"}), "FAILED This link is not valid. Please copy all of it from the letter.");
    EXPECT_EQ(Say("RegisterStage2", {token, 58}), "FAILED This link is not valid. Please copy all of it from the letter.") << "it is for something else";
    EXPECT_EQ(Say("VerifyResetPassword", {token}), "OK ");
    EXPECT_EQ(mData, "Fox@Example.org");
    // Two windows at once: one of them is first.
    std::array<std::string, 2> answers;
    {
        std::vector<std::jthread> windows;
        for (std::size_t i = 0; i < 2; ++i)
            windows.emplace_back([&, i] {
                const cJson result = cWebClient(mServer->Address()).Result(ACCOUNTS + "ResetPassword", {token, "new" + std::to_string(i)});
                answers[i] = asText(member(result, "result")) + asText(member(result, "message"));
            });
    }
    const int winner = answers[0] == "OK" ? 0 : 1;
    EXPECT_EQ(answers[std::size_t(winner)], "OK");
    EXPECT_EQ(answers[std::size_t(1 - winner)], "FAILEDINVALID_TOKEN");
    EXPECT_EQ(Say("VerifyResetPassword", {token}), "FAILED This link has done its work already.");
    EXPECT_EQ(asText(member(fox.Result("cQuorvansSyncService.GetMailbox", {fox.Player, fox.Token}), "result")), "AUTHENTICATION FAILED");
    EXPECT_THROW(for (int tries = 0; tries < 1000; ++tries) game.Do("G.d"), std::exception) << "he was signed out of the game, too";
    EXPECT_EQ(Login("fox@example.org", "digest"), "FAI");
    EXPECT_EQ(Login("fox@example.org", "new" + std::to_string(winner)), "OK ");

    mServer->ChangeStore("ALTER TABLE links RENAME COLUMN token_hash TO digest");           // as it once was
    mServer->End(SIGTERM);
    Start();
    const std::string late = OrderPassword("fox@example.org");
    mServer->ChangeStore("UPDATE links SET ends = 1000000000 + ends % 2");
    EXPECT_EQ(Say("VerifyResetPassword", {late}), "FAILED This link is too old. Please ask for a new one.");
    mServer->ChangeStore("UPDATE links SET begun = 4000000000, ends = 4000000000 + ends % 2");          // the clock was ahead
    EXPECT_EQ(Say("VerifyResetPassword", {late}), "FAILED This link is too old. Please ask for a new one.");
    const auto first = Letters()[0], second = Letters()[1];
    std::filesystem::last_write_time(first, std::filesystem::last_write_time(second) - std::chrono::hours(31 * 24));
    EXPECT_EQ(Say("SendForgotPasswordEmail", {"fox@example.org"}), "OK ");
    EXPECT_EQ(Letters().front(), second) << "the first one lay there for a month";
}

TEST_F(Accounts, ALetterBringsAnAccountUnderOnesOwnName) {
    for (const char* address : {"a@b,c", "a@b\r\nBcc: d@e.f", "\"a\"@b.c", "<a@b.c>", "a b@c"})
        EXPECT_EQ(Say("RegisterStage1", {address, nullptr, 7, 58}), "FAILED This e-mail address is not accepted.") << address;
    const std::string ada = OrderAccount("ada@example.org"), eve = OrderAccount("eve@example.org");
    EXPECT_EQ(Say("RegisterStage2", {ada, 58}), "OK ");
    EXPECT_EQ(mData, cJson({{"email", "ada@example.org"}, {"source", "owl"}, {"sessionId", 7}}));
    EXPECT_EQ(RegisterByLink(ada, "eve@example.org", "Lovelace"), "FAILED NOT_VALID") << "another's address";
    EXPECT_EQ(RegisterByLink(ada, "ada@example.org", "no blanks"), "FAILED IN_USE");
    const std::string late = OrderAccount("late@example.org");
    mServer->ChangeStore("UPDATE links SET ends = 0 WHERE email = 'late@example.org'");
    EXPECT_EQ(RegisterByLink(late, "late@example.org", "Late"), "FAILED NOT_VALID");

    std::array<std::string, 2> answers;                 // both want one name
    {
        std::jthread first([&] { answers[0] = asText(member(cWebClient(mServer->Address()).Result(ACCOUNTS + "RegisterByLink",
            {ada, "ada@example.org", "owl", 0, "eng", "Lovelace", "digest", CLIENT}), "message")); });
        std::jthread second([&] { answers[1] = asText(member(cWebClient(mServer->Address()).Result(ACCOUNTS + "RegisterByLink",
            {eve, "eve@example.org", "owl", 0, "eng", "lovelace", "digest", CLIENT}), "message")); });
    }
    std::ranges::sort(answers);
    EXPECT_EQ(answers, (std::array<std::string, 2>{"", "IN_USE"}));
    const bool isAda = Login("ada@example.org", "digest") == "OK ";
    const std::string other = isAda ? "eve@example.org" : "ada@example.org";
    EXPECT_EQ(RegisterByLink(isAda ? eve : ada, other, "Hopper"), "OK ");
    EXPECT_EQ(member(mData, "displayName"), "Hopper");
    EXPECT_EQ(member(mData, "firstLogin"), true);
    EXPECT_EQ(RegisterByLink(isAda ? eve : ada, other, "Again"), "FAILED EMAIL_ALREADY_REGISTERED");
    for (const char* service : {"cQuorvansDotcomSyncService.", "cQuorvansMiniclipSyncService.", "cQuorvansSteamSyncService."})
        EXPECT_EQ(Say("LoginEmail", {other, "digest", 58}, service), "OK ") << service;
}

TEST_F(Accounts, AGuestIsKnownByHisSecretAlone) {
    const std::string secret(64, 'a'), another(64, 'b');
    const auto enter = [&](const std::string& digest) {
        EXPECT_EQ(Say("LoginZETUGuest", {digest, 12, "token of the operator", CLIENT}), "OK ");
        return member(mData, "id");
    };
    const cJson guest = enter(secret);
    EXPECT_EQ(enter(secret), guest);
    EXPECT_NE(enter(another), guest);
    for (const char* wrong : {"", "short"}) EXPECT_EQ(Say("LoginZETUGuest", {wrong, 12, "", CLIENT}), "FAILED ");
    for (const char* unproved : {"LoginZETUValidSession", "LoginZETUFacebook", "RegisterZETUEmail", "finalizeSteamPurchase"})
        EXPECT_EQ(Say(unproved, {"a@b.c", 12, "", CLIENT}), "FAILED ") << unproved;
}

TEST_F(Accounts, AfterADeathEitherTheLinkWorksOrTheNewPassword) {
    cWebClient(mServer->Address()).Register("fox@example.org");
    std::string password = "digest";
    constexpr int FOR_THE_ANSWER = -1;
    int changed = 0;
    for (const int waited : {0, 2, 10, 20, 25, 30, 35, 40, 50, FOR_THE_ANSWER}) {       // milliseconds
        const std::string token = OrderPassword("fox@example.org"), next = "after" + std::to_string(waited);
        {
            std::jthread window([&] {
                try {
                    cWebClient(mServer->Address()).Call(ACCOUNTS + "ResetPassword", {token, next});
                } catch (const std::exception&) {}      // the server is gone
            });
            if (waited == FOR_THE_ANSWER) window.join();
            else std::this_thread::sleep_for(std::chrono::milliseconds(waited));
            mServer->End(SIGKILL);
        }
        Start();
        const bool isNew = Login("fox@example.org", next) == "OK ";
        EXPECT_EQ(Login("fox@example.org", password) == "OK ", !isNew) << waited;
        EXPECT_EQ(Say("VerifyResetPassword", {token}).starts_with("OK"), !isNew) << waited;
        if (isNew) password = next, ++changed;
    }
    EXPECT_GT(changed, 0);
}
}

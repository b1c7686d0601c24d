// A player's way into the game, and back into it when the server has gone.
#include "cPlayedGame.h"
#include "cDefDataMgr.h"
#include "cServerProcess.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include <gtest/gtest.h>

namespace {

const std::string EMAIL = "anna@example.org", PASSWORD = "x";       // the registration asks for no more

class Start : public testing::Test {
protected:
    Start() {
        setenv("XDG_DATA_HOME", (mFolder / "device").c_str(), 1);
        Server = std::make_unique<cServerProcess>(mFolder / "server");
        mAddress = Server->Address();
        Game = std::make_unique<cPlayedGame>(mAddress);
    }
    ~Start() override {
        Game = nullptr;
        Server = nullptr;
        std::filesystem::remove_all(mFolder);
    }
    void KillServer() { Server = nullptr; }
    void StartServer() {
        Server = std::make_unique<cServerProcess>(mFolder / "server", "--port=" + mAddress.substr(mAddress.rfind(':') + 1));
    }
    bool TapWhatLeadsOn() {                             // after a fault; false when nothing offers it
        for (const char* button : {"Reconnect", "Restart", "Retry"})
            if (Game->IsShowing(button)) return Game->TapText(button), true;
        return false;
    }
    bool ComesTo(const std::string& scene) { return Game->Until([&] { return Game->Scene() == scene; }); }

    std::unique_ptr<cServerProcess> Server;
    std::unique_ptr<cPlayedGame> Game;

private:
    const std::filesystem::path mFolder = std::filesystem::path(testing::TempDir()) / ("quorvans-start-" + std::to_string(getpid()));
    std::string mAddress;
};

// Before the login there is only the first pack of pictures.
TEST_F(Start, ShowsEveryPictureOfTheAccountsScreens) {
    const auto missing = [this] {
        Game->Pass(1.5);
        return Game->EmptyPictures();
    };
    ASSERT_TRUE(ComesTo("sceneLoginDotcom"));
    cGlobals::GameData->Languages = {"eng", "ger"};
    cSceneMgr::GetInstance().RecreateCurrentScene();    // now with a flag for each
    EXPECT_EQ(missing(), 0);
    Game->Tap("register_button");
    EXPECT_EQ(missing(), 0);
    cPopupMgr::GetInstance().CloseGenericKivoComponentPopup();
    Game->Tap("forgot_password");
    EXPECT_EQ(missing(), 0);
    EXPECT_EQ(Game->Scene(), "sceneForgotPasswordDotcom");
    cGlobals::GameData->Languages = {"eng"};
}

TEST_F(Start, GoesOnFromWhereverTheServerHasDied) {
    ASSERT_TRUE(ComesTo("sceneLoginDotcom"));
    Game->Register(EMAIL, PASSWORD);
    for (const char* seen : {"Campaign", "Loading", "Log in"}) {
        ASSERT_TRUE(Game->Until([&] { return Game->IsShowing(seen); })) << seen;
        KillServer();
        if (Game->Scene() == "sceneLoginDotcom") Game->LogIn(EMAIL, PASSWORD);
        ASSERT_TRUE(Game->Until([&] { return TapWhatLeadsOn(); })) << seen;
        Game->Pass(1);
        EXPECT_TRUE(TapWhatLeadsOn()) << "too early, after " << seen;
        StartServer();
        ASSERT_TRUE(Game->Until([&] { return !TapWhatLeadsOn() && Game->Scene() == "sceneLoginDotcom"; })) << seen;
        Game->LogIn(EMAIL, PASSWORD);
    }
    EXPECT_TRUE(ComesTo("sceneMainMenu"));
}

}

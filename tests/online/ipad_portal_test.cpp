// The operator's tablet edition against our own server, with a device that vouches for its guest.
#include "cPlayerDataMgr.h"
#include "cServerProcess.h"
#include "cUnseenGame.h"
#include "portal/QuorvansExtension.h"
#include "portal/cIpadPortalInst.h"
#include "portal/cPortalMgr.h"
#include <gtest/gtest.h>

namespace {

struct cGuestsGame : cUnseenGame {
    using cUnseenGame::cUnseenGame;
    void ShowLogin(const cLoginForm&) override {
        dynamic_cast<cIpadPortalInst&>(cPortalMgr::GetInstance().Portal()).LoginAsGuest(nullptr, [this](const std::string& error) { Messages += error; });
    }
};

class cIpadPortalTest : public testing::Test {
protected:
    cIpadPortalTest() {
        std::string folder = std::filesystem::temp_directory_path() / "tabletXXXXXX";
        mFolder = mkdtemp(folder.data());
        setenv("XDG_DATA_HOME", mFolder.c_str(), 1);
    }
    ~cIpadPortalTest() override {
        QuorvansExtension::Device = nullptr;
        cGlobals::IsIpad = cGlobals::UseChatSlideout = false;
        unsetenv("XDG_DATA_HOME");
        std::filesystem::remove_all(mFolder);
    }
    template <class Game> std::string NameIn(bool hasAccount) {
        cPortalMgr::GetInstance().Initialize("ipad", std::make_unique<cIpadPortalInst>(nullptr));
        Game game(mServer.Address());
        game.HasAccount = hasAccount;
        EXPECT_TRUE(game.Play()) << game.Seen();
        return cGlobals::PlayerDataMgr ? cGlobals::PlayerDataMgr->PlayerName() : "";
    }
    const cServerProcess mServer;

private:
    std::filesystem::path mFolder;
};

TEST_F(cIpadPortalTest, PlayersComeBackByEMailAndAsGuests) {
    const std::string byMail = NameIn<cUnseenGame>(false);
    EXPECT_EQ(NameIn<cUnseenGame>(true), byMail);
    QuorvansExtension::Device = [](std::string_view operation, const cJson&) -> cJson {
        if (operation == "GenerateGuestSecret") return "a secret of this device";
        if (operation == "ZETUGuestLogin") QuorvansExtension::StatusEvent("zetuGuestLoginSuccess", {7, "token"});
        return operation == "GetDeviceLanguage" ? "de" : "";            // of which we have no texts
    };
    const std::string guest = NameIn<cGuestsGame>(false);
    EXPECT_NE(guest, byMail);
    EXPECT_EQ(NameIn<cGuestsGame>(false), guest);
    EXPECT_EQ(cGlobals::Language, "eng");
}

}

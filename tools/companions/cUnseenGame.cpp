#include "cUnseenGame.h"
#include "cPlayerDataMgr.h"
#include "firstDeck.h"
#include "portal/cPortalMgr.h"

static cSettings settingsFor(const std::string& server) {
    cSettings settings;
    settings.server = server;
    return settings;
}

cUnseenGame::cUnseenGame(const std::string& server) : Start(settingsFor(server)) {
    cGlobals::PerformanceConfig = &mPerformance;
    cGlobals::OnlineScreen = this;
    ui::App::onError = [this](std::exception_ptr error) {
        try {
            std::rethrow_exception(error);
        } catch (const cGameError& fault) {
            const std::string details = fault.Details().is_null() ? "" : " " + fault.Details().dump();
            Errors.push_back((fault.IsConnectionError ? "!" : "") + std::string(fault.what()) + details);
        } catch (const std::exception& fault) {
            Errors.push_back(fault.what());
        }
    };
    Start.OnNoVersionServer = [this](const std::string& message) { Messages += message; };
    Start.OnPlaying = [this](bool) {
        cPlayerDataMgr& player = *cGlobals::PlayerDataMgr;
        const bool isNew = !player.IsTutorialSequenceCompleted("NewPlayerTutorial");
        if (isNew) finishFirstLesson(player);           // there is no screen for it
        if (isNew) player.SavePlayerData();
        IsPlaying = true;
    };
}

cUnseenGame::~cUnseenGame() {
    ui::App::onError = nullptr;
    cGlobals::OnlineScreen = nullptr;
    cGlobals::PerformanceConfig = nullptr;
}

void cUnseenGame::ShowLogin(const cLoginForm& form) {
    Messages += form.InitialErrorMessage;
    cPortalInst& portal = cPortalMgr::GetInstance().Portal();
    const auto finish = [this, &portal, loginCB = form.LoginCB](const cServiceResult& result) {
        if (result.result != cServiceResult::OK) Messages += result.message;
        else HasAccount = true, portal.SuccessfulLogin(result, loginCB);
    };
    if (HasAccount) form.SyncService->Login(Email, Password, finish);
    else portal.Register(Email, Password, finish);
}

std::string cUnseenGame::Seen() const {
    std::string seen = Messages;
    for (const std::string& error : Errors) seen += error;
    for (const cConnectionError& error : ConnectionErrors) seen += error.TitleKey + ": " + error.Message;
    return seen;
}

bool cUnseenGame::Play() {
    IsPlaying = false;
    Errors.clear();
    ConnectionErrors.clear();
    Messages.clear();
    Start.Start();
    Until([this] { return IsPlaying || !Seen().empty(); });
    return IsPlaying;
}

bool cUnseenGame::Until(const std::function<bool()>& isSo) {
    using namespace std::chrono;
    const auto end = steady_clock::now() + 30s;
    while (!isSo()) {
        if (steady_clock::now() > end) return false;
        App.http.Wait(steady_clock::now() + 2ms);
        App.Turn(1. / ui::Scheduler::STEPS_A_SECOND);
    }
    return true;
}

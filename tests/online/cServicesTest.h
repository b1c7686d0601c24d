// The web services' clients, before services that a test scripts.
#pragma once
#include "App.h"
#include "cScriptedServices.h"
#include "cTimeMgr.h"
#include "cUtils.h"
#include "iOnlineScreen.h"
#include "services/cAmfMgr.h"
#include "services/cLogServices.h"
#include "whatIsThrown.h"
#include <gtest/gtest.h>

class cServicesTest : public testing::Test, protected iOnlineScreen {
protected:
    cServicesTest() {
        cGlobals::AsyncGatewayAddress = mServices.Address() + "/asyncGateway.php";
        cGlobals::AuthPlayerId = 12;
        cGlobals::AuthToken = "secret";
        cGlobals::OnlineScreen = this;
        cGlobals::TimeMgr = &mClock;
        mClock.InitializeWithServerTime(1000);
        ui::App::onError = [this](std::exception_ptr error) { mTold += whatIsThrown([&] { std::rethrow_exception(error); }) + "; "; };
    }
    ~cServicesTest() override {
        ui::App::onError = nullptr;
        cGlobals::OnlineScreen = nullptr;
        cGlobals::TimeMgr = nullptr;
        cAmfMgr::End();
        cErrorLogAmfMgr::End();
    }
    static cAmfMgr& Game() { return cAmfMgr::GetInstance(); }
    cBaseAmfService::cAnswered Tell(const std::string& name) {
        return [=, this](const cServiceResult& result) { mTold += name + " " + result.result + "; "; };
    }
    // What has been told since the last time, once there are so many answers or errors.
    std::string Told(std::ptrdiff_t answers) {
        for (int turn = 0; turn < 2000 && std::ranges::count(mTold, ';') < answers; ++turn) {
            mApp.http.Wait(std::chrono::steady_clock::now() + std::chrono::milliseconds(5));
            mApp.Turn(0);
        }
        EXPECT_TRUE(mIsInputOn);
        return std::exchange(mTold, {});
    }
    std::string Calls() {                               // the methods alone
        std::string methods;
        for (const auto& [method, arguments] : mServices.Calls()) methods += method.substr(method.find('.') + 1) + " ";
        return methods;
    }

    cScriptedServices mServices;
    ui::App mApp;
    cTimeMgr mClock{mApp.time};
    std::string mTold;
    bool mIsInputOn = true;

private:
    void SetInput(bool on) override { mIsInputOn = on; }
};

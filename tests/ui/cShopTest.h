// The game before web services that a test scripts.
#pragma once
#include "../online/cScriptedServices.h"
#include "TextInput.h"
#include "cGameTest.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "services/cAmfMgr.h"

class cShopTest : public cGameTest {
protected:
    cShopTest() {
        cAmfMgr::End();
        cGlobals::AsyncGatewayAddress = Services.Address() + "/asyncGateway.php";
        cGlobals::AuthPlayerId = 12;
    }
    ~cShopTest() override {
        cAmfMgr::End();
        cGlobals::AuthPlayerId = -1;
    }
    void Show(ui::Ref<cKivoComponent> popup) { Popups().ShowGenericKivoComponentPopup(std::move(popup)); }
    void Type(std::string_view field, const std::string& text) {        // in place of what stands in it
        Press(field);
        app().stage->Input()->SetValue("");
        app().stage->Type(text);
    }
    void WaitFor(const std::function<bool()>& isDone) { // answers of the web services
        for (int turn = 0; turn < 1000; ++turn) {
            if (isDone()) return;
            app().http.Wait(std::chrono::steady_clock::now() + std::chrono::milliseconds(5));
            app().Turn(0);
        }
        FAIL() << "no answer";
    }
    cScriptedServices Services;
};

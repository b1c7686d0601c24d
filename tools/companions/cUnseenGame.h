// The game without its screens: somebody who signs in by himself, and notes of all that would have been shown.
#pragma once
#include "App.h"
#include "cGameStart.h"
#include "cPerformanceConfig.h"
#include "iOnlineScreen.h"
#include "portal/accountForms.h"

class cUnseenGame : public iOnlineScreen {
public:
    explicit cUnseenGame(const std::string& server);    // "http://127.0.0.1:PORT"
    ~cUnseenGame() override;

    std::string Email = "player@example.org", Password = "a good password";
    bool HasAccount = false;                            // or one is made first
    bool Play();                                        // from the start into the zone; false when something was shown instead
    bool Until(const std::function<bool()>& isSo);      // turns until then; false when it takes too long

    std::vector<cConnectionError> ConnectionErrors;     // shown since the last start
    std::vector<std::string> Errors;                    // that ended where all errors end; a "!" before those of the network
    std::string Messages;                               // of the login, or that there is no server
    std::string Seen() const;                           // all of these
    bool IsInputOn = true;
    bool IsPlaying = false;

    ui::App App;
    cGameStart Start;

private:
    void SetInput(bool on) override { IsInputOn = on; }
    void ShowConnectionErrorPopup(const cConnectionError& error) override { ConnectionErrors.push_back(error); }
    void ShowLogin(const cLoginForm& form) override;

    cPerformanceConfig mPerformance;
};

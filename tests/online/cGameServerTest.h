// The clients of the game server, with a signed-in player, a small map, and a link whose other end is the test.
#pragma once
#include "../shared/gameServerTalk.h"
#include "App.h"
#include "cPlayerScene.h"
#include "iOnlineScreen.h"
#include "portal/cPortalMgr.h"
#include "smartfox/cConnectionMgr.h"
#include "whatIsThrown.h"
#include <gtest/gtest.h>

class cGameServerTest : public testing::Test, iOnlineScreen {
protected:
    cGameServerTest();
    ~cGameServerTest() override;

    void Connect();                                     // and away with what the client says at first
    void Receive(const cSfsMessage& message) { Copy(mLink->OnMessage)(message); }
    void Lose() { Copy(mLink->OnLost)(); }
    void Answer(const std::string& command, const cSfsObject& parameters = {}) { Receive(cSfsMessage::Answer(command, parameters)); }
    void JoinRoom(int id, const std::string& group) { Receive(roomJoined(id, group, group == "Guilds" ? guildVariables() : cSfsObject())); }
    std::vector<cSentMessage> Sent() { return std::exchange(mLink->Messages, {}); }
    std::string Commands();                             // sent since the last time
    static cSfsObject Welcome(int guild = -1);          // the answer to a login
    static cJson Player(int id, const char* name) { return {id, name, 1500, 3, 9, 0, 0, 0, 0, 0, 0, 0, 0}; }       // his summary

    struct cLink : iGameServerLink {
        void Connect(const cPlace&) override {}
        void Send(const cSfsMessage& message) override { Messages.emplace_back(message); }
        std::vector<cSentMessage> Messages;
    };
    cLink* mLink = nullptr;                             // the newest one
    std::string mShown;                                 // what the screen was asked for, in order
    bool mIsInputOn = true;

    ui::App mApp;
    cPlayerScene mScene;
    cPlayerDataMgr& mPlayer;
    std::unique_ptr<cConnectionMgr> mConnections;

private:
    std::function<std::unique_ptr<iGameServerLink>()> mRealLink;
    template<class Callback> static Callback Copy(const Callback& callback) { return callback; }        // it may end its link
    void SetInput(bool on) override { mIsInputOn = on; }
    void ShowAdminMessage(const std::string& text) override { mShown += "admin: " + text + " "; }
    void FlashSlideOutButton() override { mShown += "flash "; }
    void HandleServerDisconnect() override { mShown += "disconnect "; }
    void HoldBackReward(int coins, int gems, int energy) override { mShown += "hold back " + cJson{coins, gems, energy}.dump() + " "; }
};

#include "cGameSession.h"
#include "bytes.h"
#include "cConstants.h"
#include "cDefDataMgr.h"
#include "cStore.h"
#include "clock.h"
#include "playerNames.h"
#include <algorithm>
#include <boost/asio/write.hpp>
#include <iostream>

namespace asio = boost::asio;
using boost::system::error_code;

namespace {
enum eLoginError { BAD_LOGIN = 1, WRONG_CLIENT_VERSION = 1000, WRONG_DATA_VERSION = 1001 };
constexpr const char* ZONE = "QuorvansZone";
constexpr int NONE_YET = -1, FIRST_RATING = 1500;

int chatIcon(int flags) {                               // the client's pictures: administrators, staff, moderators, players
    return flags & ePlayerFlags::ADMIN ? 0 : flags & ePlayerFlags::TAVISK_FLAG ? 3 : flags & ePlayerFlags::CHAT_MODERATOR ? 5 : 2;
}
}

cGameSession::cGameSession(asio::ip::tcp::socket socket, cGameServer& server)
    : mSocket(std::move(socket)), mSilence(mSocket.get_executor()), mServer(server) {
    mSocket.set_option(asio::ip::tcp::no_delay(true));
}
void cGameSession::Start() {
    WaitForSilence();
    Read();
}

// ------------------------------------------------------------------ the line
void cGameSession::Read() {
    mSocket.async_read_some(asio::buffer(mBytes), [self = shared_from_this()](error_code failed, std::size_t count) {
        if (failed) return self->HangUp();
        self->Receive({self->mBytes.data(), count});
        if (!self->mIsLeaving) self->Read();
    });
}

void cGameSession::Receive(std::string_view bytes) {
    WaitForSilence();
    mReceiver.Add(bytes);
    try {
        while (const std::optional<cSfsObject> message = mReceiver.Next()) {
            if (mIsLeaving) return;
            Handle(cSfsMessage::Read(*message));
        }
    } catch (const std::exception&) {                   // who speaks so is no client
        HangUp();
    }
}

void cGameSession::Send(const cSfsMessage& message) {
    if (mIsLeaving) return;
    mUnsent.push_back(message.Encode());
    mUnsentBytes += mUnsent.back().size();
    if (mUnsentBytes > MOST_UNSENT) return HangUp();
    if (mUnsent.size() == 1) Write();
}

void cGameSession::Write() {
    asio::async_write(mSocket, asio::buffer(mUnsent.front()), [self = shared_from_this()](error_code failed, std::size_t count) {
        if (failed) return self->HangUp();
        self->mUnsentBytes -= count;
        self->mUnsent.pop_front();
        if (!self->mUnsent.empty()) self->Write();
        else if (self->mIsLeaving) self->HangUp();
    });
}

void cGameSession::WaitForSilence() {
    mSilence.expires_after(std::chrono::seconds(mServer.Settings().IdleSeconds));
    mSilence.async_wait([session = weak_from_this()](error_code cancelled) {
        const auto self = session.lock();
        if (!cancelled && self) self->mIsLeaving ? self->HangUp() : self->SayGoodbye("idle");
    });
}

void cGameSession::SayGoodbye(const std::string& reason) {
    Send({.Kind = cSfsMessage::GOODBYE, .Text = reason});
    Leave();
}
void cGameSession::Leave() {
    mIsLeaving = true;                                  // and hangs up once everything is sent
    if (const auto online = mServer.mOnline.find(mPlayer); online != mServer.mOnline.end() && online->second == this) {
        mServer.Rooms.LeaveAll(mPlayer);
        mServer.mOnline.erase(online);
        mServer.Store.Change(mPlayer, [this](cAccount& account) { account.OnlineSeconds += int(unixTime() - mLoginTime); });
        for (const auto& hear : mServer.OnGone) hear(mPlayer);
    }
    WaitForSilence();
}
void cGameSession::HangUp() {
    if (!mIsLeaving) Leave();
    error_code gone;
    mSilence.cancel();
    mSocket.close(gone);
}

// ------------------------------------------------------------------ what it says
void cGameSession::Handle(const cSfsMessage& message) {
    if (message.Kind == cSfsMessage::LOGIN) return Login(message);
    if (mPlayer < 0) return HangUp();
    switch (message.Kind) {
    case cSfsMessage::EXTENSION: return RunCommand(message);
    case cSfsMessage::JOIN_ROOM: return JoinRoom(message.Text);
    case cSfsMessage::LEAVE_ROOM: return mServer.Rooms.Leave(mPlayer, message.Room);
    case cSfsMessage::PUBLIC_MESSAGE: return Talk(message.Room, message.Text);
    default: return;                                    // only the server says anything else
    }
}

void cGameSession::Login(const cSfsMessage& message) {
    const cSfsObject& parameters = message.Data.GetObject(cSfsMessage::LOGIN_PARAMETERS);
    if (parameters.GetInt("e") != cConstants::SERVER_PROTOCOL_VERSION)
        return Refuse(WRONG_CLIENT_VERSION, "This client is out of date");
    if (parameters.GetInt("r") != cGlobals::GameData->DataVersion)
        return Refuse(WRONG_DATA_VERSION, "The game's data are out of date");
    const int player = asInt(cJson(message.Text));
    if (mPlayer >= 0 || message.Data.GetText(cSfsMessage::LOGIN_ZONE) != ZONE ||
        !mServer.Store.IsSignedIn(player, message.Data.GetText(cSfsMessage::LOGIN_TOKEN)))
        return Refuse(BAD_LOGIN, "This is no valid login");

    if (const auto earlier = mServer.mOnline.find(player); earlier != mServer.mOnline.end()) earlier->second->SayGoodbye("kick");
    mServer.mOnline[player] = this;
    mPlayer = player;
    mLoginTime = unixTime();
    Welcome(mServer.Store.Load(player));
    for (const auto& hear : mServer.OnLogin) hear(player);
}

void cGameSession::Welcome(const cAccount& account) {
    mUserVariables.PutText("DisplayName", account.Name).PutInt("ChatIcon", chatIcon(account.Flags)).PutInt("PlayerId", account.Id);
    const int week = std::max(cGlobals::GameData->WeeklyArenaRotateTime(), 1);
    cSfsObject reply;
    reply.PutInt("a", NONE_YET).PutInt("b", mServer.Settings().IdleSeconds).PutText("f", "[]").PutInt("g", 0).PutInt("h", 0).PutInt("i", account.Honour)
        .PutText("j", cJson(account.Crafting).dump()).PutInt("k", int(unixTime() / week)).PutInt("l", NONE_YET)
        .PutInt("s", account.OnlineSeconds);
    for (const char* rating : {"m", "n", "o", "p"}) reply.PutInt(rating, FIRST_RATING);
    for (const auto& add : mServer.OnWelcome) add(account, reply);
    Send({.Kind = cSfsMessage::LOGIN, .Data = std::move(reply)});
}

void cGameSession::Refuse(int code, const std::string& why) {
    Send({.Kind = cSfsMessage::LOGIN_ERROR, .Text = why, .Data = cSfsObject().PutInt(cSfsMessage::ERROR_CODE, code)});
    Leave();
}

void cGameSession::RunCommand(const cSfsMessage& message) {
    const auto command = mServer.Commands.find(message.Text);
    if (command == mServer.Commands.end()) return;
    if (message.Room != cSfsMessage::NO_ROOM) {         // from somebody in that room only
        const cRoom* room = mServer.Rooms.Find(message.Room);
        if (!room || !room->Has(mPlayer)) return;
    }
    std::optional<cSfsObject> reply;
    try {
        mServer.Store.Change(mPlayer, [&](cAccount& account) {
            account.CatchUpEnergy(unixTime());
            reply = command->second({account, message.Data, message.Room});
        });
    } catch (const cRefused& refused) {
        reply = cSfsObject().PutShort(cServerErrors::ERROR_ID, std::int16_t(refused.Reason));
    } catch (const std::exception& error) {
        std::cerr << message.Text << ": " << error.what() << std::endl;
        reply = cSfsObject().PutShort(cServerErrors::ERROR_ID, cServerErrors::ERROR_DATABASE_ERROR);
    }
    if (reply) Send({.Text = message.Text, .Data = std::move(*reply)});
}

// ------------------------------------------------------------------ rooms
void cGameSession::JoinRoom(const std::string& name) {
    const cRoom* room = mServer.Rooms.Find(name);
    if (!room || !mServer.Rooms.MayJoin(mPlayer, *room))
        return Send({.Kind = cSfsMessage::JOIN_ERROR, .Text = "There is no such room, or no place in it"});
    mServer.Rooms.Enter(mPlayer, room->Id);
}

void cGameSession::Talk(int id, const std::string& text) {
    const cRoom* room = mServer.Rooms.Find(id);
    if (!room || !room->Has(mPlayer) || !mServer.MayTalk(mPlayer, *room, text)) return;
    for (const int player : std::vector(room->People))  // whoever cannot keep up leaves it
        mServer.Send(player, {.Kind = cSfsMessage::PUBLIC_MESSAGE, .Text = text, .Room = id, .Data = mUserVariables});
}

void cGameSession::ChangeUserVariables(const cSfsObject& changed) {
    for (const auto& [key, value] : changed.Entries()) mUserVariables.Put(key, value);
}

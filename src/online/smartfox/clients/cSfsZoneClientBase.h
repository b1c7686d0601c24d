// Base of the clients that send the game server's commands and hear its answers.
#pragma once
#include "cGameError.h"
#include "json.h"
#include "smartfox/cSfsConnection.h"
#include <deque>

// Where answers and events arrive: with whoever has asked, else with the callback that is set.
template<class... Arguments> struct cReplyCB : std::function<void(Arguments...)> {
    using cFunction = std::function<void(Arguments...)>;
    using cFunction::cFunction;
    using cFunction::operator=;
    void Call(Arguments... arguments) { Take()(arguments...); }
    // Whoever is to hear the answer that is being dealt with: for an answer that has to wait, while others may come in.
    cFunction Take() {
        cFunction callback = std::exchange(Asker, nullptr);
        if (!callback) callback = static_cast<const cFunction&>(*this);             // a copy: it may be replaced while it runs
        return callback ? callback : [](Arguments...) {};
    }
    cFunction Asker;                                    // for the answer that is being dealt with
};

// What has been asked, until it is answered. The server answers a client's questions in their order.
struct cAsked {
    char Command = 0;
    std::function<void()> Answered{};                   // puts the asker where the answer arrives
    std::function<bool(int errorId)> Refused{};
};

// A question that has just been sent: the asker says at once what follows. Nobody else hears the answer or the refusal, and
// nothing has to be cleared after it.
template<class... Arguments> struct cQuestion {
    cAsked& Asked;
    cReplyCB<Arguments...>& Reply;
    // `refused` is true if it has dealt with that. Else the refusal goes on to the client's `OnErrorCB`.
    void Then(std::function<void(Arguments...)> answered, std::function<bool(int errorId)> refused = nullptr) const {
        Asked.Answered = [&reply = Reply, answered = std::move(answered)] { reply.Asker = answered; };
        Asked.Refused = std::move(refused);
    }
};

// A command is a group letter, a full stop and a character: "H.a". A small letter asks, and the answer comes under the same
// command; a capital one comes unasked. Every parameter has a key of one character.
class cSfsZoneClientBase {
public:
    cSfsZoneClientBase(cSfsConnection& connection, std::string clientName, char group)
        : mConnection(connection), mClientName(std::move(clientName)), mGroup(group) {}
    virtual ~cSfsZoneClientBase() = default;
    void OnExtensionResponse(char command, const cSfsObject& parameters, int room = cSfsMessage::NO_ROOM);
    char Group() const { return mGroup; }               // 0 for a client without commands
    void ForgetQuestions() { mAsked.clear(); }          // nobody answers them any more

    // Told of each refusal with which the asker has not dealt, with its id. True: it has dealt with that. Else the screen is drawn
    // anew, if things have just changed, or an error is raised.
    std::function<bool(int errorId, char command)> OnErrorCB;

protected:
    static constexpr const char* ERROR_ID = "!";
    virtual void HandleCustomExtensionResponse(char command, const cSfsObject& parameters);
    [[noreturn]] void ThrowUnknown(char command) const;
    void Send(char command, cSfsObject parameters = {});
    void SendAndWait(char command, cSfsObject parameters = {});     // nothing can be tapped until the answer is in
    template<class... Arguments> cQuestion<Arguments...> Ask(cReplyCB<Arguments...>& reply, char command, cSfsObject parameters = {}) {
        Send(command, std::move(parameters));
        return {mAsked.emplace_back(cAsked{command}), reply};
    }
    template<class... Arguments> cQuestion<Arguments...> AskAndWait(cReplyCB<Arguments...>& reply, char command, cSfsObject parameters = {}) {
        SendAndWait(command, std::move(parameters));
        return {mAsked.emplace_back(cAsked{command}), reply};
    }
    void SendAsAdmin(char command, const std::string& function, cSfsObject parameters = {});        // throws for all other players
    static cJson Json(const cSfsObject& parameters, const char* key);
    static cJson JsonOrNull(const cSfsObject& parameters, const char* key);     // null for an empty text

    cSfsConnection& mConnection;
    const std::string mClientName;
    int mSourceRoom = cSfsMessage::NO_ROOM;             // from which the answer came that is being dealt with

private:
    virtual int Room() const { return cSfsMessage::NO_ROOM; }
    std::string Command(char command) const { return {mGroup, '.', command}; }
    const char mGroup;
    std::deque<cAsked> mAsked;
};

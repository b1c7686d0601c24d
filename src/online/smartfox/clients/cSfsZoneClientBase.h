// Base of the clients that send the game server's commands and hear its answers.
#pragma once
#include "cGameError.h"
#include "json.h"
#include "smartfox/cSfsConnection.h"

// A command is a group letter, a full stop and a character: "H.a". A small letter asks, and the answer comes under the same
// command; a capital one comes unasked. Every parameter has a key of one character.
class cSfsZoneClientBase {
public:
    cSfsZoneClientBase(cSfsConnection& connection, std::string clientName, char group)
        : mConnection(connection), mClientName(std::move(clientName)), mGroup(group) {}
    virtual ~cSfsZoneClientBase() = default;
    void OnExtensionResponse(char command, const cSfsObject& parameters, int room = cSfsMessage::NO_ROOM);
    char Group() const { return mGroup; }               // 0 for a client without commands

    // Told of each refusal, with its id. True: it has dealt with that. Else the screen is drawn anew, if things have just changed,
    // or an error is raised.
    std::function<bool(int errorId, char command)> OnErrorCB;

protected:
    static constexpr const char* ERROR_ID = "!";
    virtual void HandleCustomExtensionResponse(char command, const cSfsObject& parameters);
    [[noreturn]] void ThrowUnknown(char command) const;
    void Send(char command, cSfsObject parameters = {});
    void SendAndWait(char command, cSfsObject parameters = {});     // nothing can be tapped until the answer is in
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
};

// A callback that is set before something is asked for, and replaced or cleared while it runs.
template<class... Arguments> struct cReplyCB : std::function<void(Arguments...)> {
    using cFunction = std::function<void(Arguments...)>;
    using cFunction::cFunction;
    using cFunction::operator=;
    void Call(Arguments... arguments) const {
        if (const auto copy = static_cast<const cFunction&>(*this)) copy(arguments...);
    }
};

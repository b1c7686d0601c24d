#pragma once
#include "cSfsZoneClientBase.h"

enum class eRoomState { NOT_IN_ROOM, JOINING_ROOM, IN_ROOM, LEAVING_ROOM };

// Base of the clients whose commands go to the room that the player is in.
class cSfsRoomClientBase : public cSfsZoneClientBase {
public:
    cSfsRoomClientBase(cSfsConnection& connection, std::string clientName, char group, std::string roomGroup)
        : cSfsZoneClientBase(connection, std::move(clientName), group), mRoomGroup(std::move(roomGroup)) {}
    const std::string& RoomGroup() const { return mRoomGroup; }

    void StartJoiningRoom();                            // the server is about to be asked to move the player there
    void SendLeaveRoomMessage();
    eRoomState RoomState() const { return mRoomState; }
    const cSfsRoom* SfsRoom() const { return mConnection.GetRoomById(mRoom); }         // as it is now; none outside of a room
    cReplyCB<const cSfsRoom&> OnJoinRoomCB, OnExitRoomCB, OnRoomVariablesUpdatedCB;

    // ---- from the connection manager
    void RoomJoined(const cSfsRoom&);
    void RoomExited(const cSfsRoom&);
    void RoomVariablesUpdated(const cSfsRoom&);
    void CleanUpAfterConnectionLost();
    virtual void ReceivePublicMessage(const cSfsTalk&) {}           // said in this room
    virtual void ReceivePrivateMessage(const cSfsTalk&) {}          // these two reach every room's client
    virtual void ReceivedAdminMessage(const cSfsTalk&) {}

protected:                                              // each runs before the callback of its kind
    virtual void HandleRoomJoined(const cSfsRoom&) {}
    virtual void HandleRoomExited(const cSfsRoom&) {}
    virtual void HandleRoomVariablesUpdated(const cSfsRoom&) {}
    virtual void HandleCleanUpAfterConnectionLost() {}

private:
    int Room() const override { return mRoom; }
    const std::string mRoomGroup;
    eRoomState mRoomState = eRoomState::NOT_IN_ROOM;
    int mRoom = cSfsMessage::NO_ROOM;
};

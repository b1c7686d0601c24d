// For tests that stand in for the game server.
#pragma once
#include "cSfsRoom.h"

// What the client has said: a command by its name, room and parameters.
struct cSentMessage {
    explicit cSentMessage(const cSfsMessage& message)
        : Kind(message.Kind), Text(Kind == cSfsMessage::COMMAND ? message.Data.GetText(eSfsKey::COMMAND_NAME) : ""), Room(message.Room()),
          Data(Kind == cSfsMessage::COMMAND ? message.Data.GetObject(eSfsKey::DATA) : message.Data) {}
    cSfsMessage::eKind Kind;
    std::string Text;
    int Room;
    cSfsObject Data;
};

constexpr int MY_USER_ID = 5;
inline cSfsMessage handshakeReply() {
    return {cSfsMessage::HANDSHAKE, cSfsObject().PutText("tk", "0123456789abcdef0123456789abcdef").PutInt("ct", 300).PutInt("ms", 10000)};
}
inline cSfsMessage loginReply(cSfsObject values, int secondsToResume = 0) {
    return {cSfsMessage::LOGIN, cSfsObject().PutInt("id", MY_USER_ID).PutText("un", "12").PutText("zn", "QuorvansZone").PutShort("pi", 1)
        .PutShort("rs", std::int16_t(secondsToResume)).PutArray("rl", {}).PutObject("p", std::move(values))};
}
inline cSfsMessage roomJoined(int id, const std::string& group, const cSfsObject& variables = {}, const std::vector<cSfsUser>& others = {}) {
    cSfsArray users;
    users.push_back(cSfsUser{.Id = MY_USER_ID, .Name = "12"}.Encode());
    for (const cSfsUser& user : others) users.push_back(user.Encode());
    return {cSfsMessage::JOIN_ROOM, cSfsObject().PutArray("r", cSfsRoom{.Id = id, .Name = group + "1", .Group = group, .Variables = variables}.Encode())
        .PutArray("ul", std::move(users))};
}
// All that the rooms of a guild and of a war always tell.
inline cSfsObject guildVariables() {
    return cSfsObject().PutInt("a", 7).PutText("b", "[[],[]]").PutText("c", "").PutText("d", "Owls").PutInt("e", 0).PutText("f", "").PutBool("g", false)
        .PutText("h", "").PutText("i", "").PutInt("j", 0).PutInt("k", 0).PutText("l", "[]").PutText("m", "");
}
inline cSfsObject warVariables(int initiator, int opponent, const std::string& participants) {
    return cSfsObject().PutInt("a", initiator).PutText("b", "[]").PutInt("c", 0).PutInt("d", 0).PutInt("e", opponent).PutText("f", "[]").PutInt("g", 0)
        .PutInt("h", 0).PutInt("i", 0).PutText("j", participants).PutInt("k", 0).PutInt("l", 0);
}
inline cSfsMessage roomLeft(int id, int user = MY_USER_ID) { return {cSfsMessage::USER_LEFT, cSfsObject().PutInt("r", id).PutInt("u", user)}; }

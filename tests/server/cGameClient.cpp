#include "cGameClient.h"
#include "cArchive.h"
#include "cUtils.h"
#include <boost/asio/write.hpp>

using enum cSfsMessage::eKind;

cGameClient::cGameClient(cWebClient& account) : mAccount(account) {
    const cJson urls = account.Result("cQuorvansSyncService.GetGameUrls", {58})["data"];
    mSocket.connect({boost::asio::ip::make_address(asText(urls["smartfoxUrl"])), std::uint16_t(asInt(urls["smartfoxPort"]))});
    Send({HANDSHAKE, cSfsObject().PutText("api", "1.7.5").PutText("cl", "test")});
    mSessionToken = Next(HANDSHAKE).GetText("tk");
}

int cGameClient::DataVersion() {
    static const int version = asInt(parseJson(decrypt(readArchive(BUILD_DIR "/site/data.zip").at("globalData"))).at("DataVersion"));
    return version;
}

cSfsMessage cGameClient::Login(int protocol, int dataVersion) {
    Send({LOGIN, cSfsObject().PutText("zn", "QuorvansZone").PutText("un", std::to_string(mAccount.Player))
        .PutText("pw", sfsLoginDigest(mSessionToken, mAccount.Token))
        .PutObject("p", cSfsObject().PutInt("c", 0).PutInt("d", 0).PutInt("e", protocol).PutBool("q", false).PutInt("r", dataVersion))});
    const cSfsObject answer = Next(LOGIN);
    return {LOGIN, answer.Has("ec") ? answer : answer.GetObject("p")};
}

void cGameClient::Write(const std::string& bytes) { boost::asio::write(mSocket, boost::asio::buffer(bytes)); }

cSfsMessage cGameClient::Next() {
    for (;;) {
        if (auto message = mReceiver.Next()) return std::move(*message);
        std::array<char, 4096> bytes;
        mReceiver.Add({bytes.data(), mSocket.read_some(boost::asio::buffer(bytes))});
    }
}

cSfsObject cGameClient::Next(cSfsMessage::eKind kind) {
    for (;;)
        if (cSfsMessage message = Next(); message.Kind == kind) return std::move(message.Data);
}

cSfsObject cGameClient::Do(const std::string& command, const cSfsObject& parameters, int room) {
    Send(cSfsMessage::Request(command, parameters, room));
    for (;;)
        if (const cSfsObject answer = Next(COMMAND); answer.GetText("c") == command) return answer.GetObject("p");
}

int cGameClient::EnterArena(int ladder) {
    Send(cSfsMessage::Request("A.j", cSfsObject().PutInt("b", ladder)));
    for (;;)
        if (const cSfsRoom room = cSfsRoom::Read(Next(JOIN_ROOM).GetArray(eSfsKey::ROOM)); room.Name == "Arena" + std::to_string(ladder)) return room.Id;
}

#include "cGameClient.h"
#include "cArchive.h"
#include "cUtils.h"
#include <boost/asio/write.hpp>

cGameClient::cGameClient(cWebClient& account) : mAccount(account) {
    const cJson urls = account.Result("cQuorvansSyncService.GetGameUrls", {58})["data"];
    mSocket.connect({boost::asio::ip::make_address(asText(urls["smartfoxUrl"])), std::uint16_t(asInt(urls["smartfoxPort"]))});
}

int cGameClient::DataVersion() {
    static const int version = asInt(parseJson(decrypt(readArchive(BUILD_DIR "/site/data.zip").at("globalData"))).at("DataVersion"));
    return version;
}

cSfsMessage cGameClient::Login(int protocol, int dataVersion) {
    cSfsObject parameters, login;
    parameters.PutInt("c", 0).PutInt("d", 0).PutInt("e", protocol).PutBool("q", false).PutInt("r", dataVersion);
    login.PutText(cSfsMessage::LOGIN_TOKEN, mAccount.Token).PutText(cSfsMessage::LOGIN_ZONE, "QuorvansZone")
        .PutObject(cSfsMessage::LOGIN_PARAMETERS, parameters);
    Send({.Kind = cSfsMessage::LOGIN, .Text = std::to_string(mAccount.Player), .Data = login});
    return Next();
}

void cGameClient::Send(const cSfsMessage& message) { boost::asio::write(mSocket, boost::asio::buffer(message.Encode())); }

cSfsMessage cGameClient::Next() {
    for (;;) {
        if (const auto message = mReceiver.Next()) return cSfsMessage::Read(*message);
        std::array<char, 4096> bytes;
        mReceiver.Add({bytes.data(), mSocket.read_some(boost::asio::buffer(bytes))});
    }
}

cSfsObject cGameClient::Do(const std::string& command, const cSfsObject& parameters) {
    Send({.Text = command, .Data = parameters});
    for (;;)
        if (const cSfsMessage message = Next(); message.Kind == cSfsMessage::EXTENSION && message.Text == command) return message.Data;
}

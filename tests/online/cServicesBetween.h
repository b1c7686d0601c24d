// Web services between the game and a real server: they pass on whatever a test does not answer itself.
#pragma once
#include "cScriptedServices.h"
#include "cWebClient.h"

class cServicesBetween : public cScriptedServices {
public:
    explicit cServicesBetween(std::string server) : mServer(std::move(server)) {
        Otherwise = [this](const cAmfMessage& call) { return PassOn(call); };
        Web.Serve("config/ServerConfig.v1.15.xml", "<data><ServerPathAddress>" + Address() + "</ServerPathAddress>"
                                                   "<StaticAssetsAddress>" + mServer + "/</StaticAssetsAddress></data>");
    }
    std::string PassOn(const cAmfMessage& call) const {
        cAmfMessage answer = decodeAmfMessage(cWebClient(mServer).Request("POST", "/asyncGateway.php", encodeAmfCall(call)).Body);
        if (call.Target.ends_with(".GetGameUrls")) answer.Body["data"]["webServerUrl"] = Address();
        return WebServer::Ok(encodeAmfReply(answer));
    }

private:
    const std::string mServer;
};

// The original client library of this kind of server, which nobody here wrote, plays on ours.
#include "cGameClient.h"
#include "cServerProcess.h"
#include <cstdlib>
#include <gtest/gtest.h>

TEST(OfficialClient, IsAtHomeHere) {
    const char* libraries = std::getenv("OFFICIAL_CLIENT");
    if (!libraries) GTEST_SKIP() << "OFFICIAL_CLIENT=FOLDER runs it, with sfs2x-api and ws in that folder's node_modules";
    const cServerProcess server;
    std::string command = "node '" SOURCE_DIR "/tests/server/official_client.js' '" + std::string(libraries) + "' " +
                          server.Address().substr(server.Address().rfind(':') + 1) + " " + std::to_string(cGameClient::DataVersion());
    std::vector<std::unique_ptr<cWebClient>> people;
    for (const char* email : {"mira@example.org", "tavi@example.org"}) {
        const auto& person = people.emplace_back(std::make_unique<cWebClient>(server.Address()));
        const cJson account = person->Register(email);
        command += " " + std::to_string(person->Player) + " " + person->Token + " '" + asText(account["displayName"]) + "'";
    }
    EXPECT_EQ(std::system(command.c_str()), 0);
}

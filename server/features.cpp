// What players do together: each feature is an object that offers its commands, and lives as long as the game server. A later
// one may use those before it.
#include "cChat.h"

namespace {
struct cFeatures {
    explicit cFeatures(cGameServer& game) : Chat(game) {}
    cChat Chat;
};
}

std::shared_ptr<void> startFeatures(cGameServer& game) { return std::make_shared<cFeatures>(game); }

#include "cFighter.h"
#include "cSettings.h"
#include "cUtils.h"
#include "realtimeBattle.h"
#include <fstream>

namespace eCommand = eRealtimeBattleRoomCommands;
namespace eKey = eRealtimeBattleRoomParameters;

namespace {
constexpr int PALACE_YARD = 8;
constexpr const char* PASSWORD = "lantern";
std::string emailOf(int number) { return "fighter" + std::to_string(number) + "@example.org"; }
}

std::string cFighter::File(const std::filesystem::path& folder, int count) {
    cJson players = cJson::array();
    for (int number = 0; number < count; ++number)
        players.push_back({{"email", emailOf(number)}, {"password", PASSWORD}, {"name", "Fighter" + std::to_string(number)}, {"arena", PALACE_YARD}});
    const std::filesystem::path file = folder / "fighters.json";
    std::ofstream(file) << players;
    return file;
}

cFighter::cFighter(const std::string& address, int number) : cFighter(address, emailOf(number)) {}
cFighter::cFighter(const std::string& address, const std::string& email)
    : Web(address), Game((Web.Login(email, sha256Hex(email + cSettings().passwordSalt + PASSWORD)), Web)) {
    Game.Login();
    mArena = Game.EnterArena(PALACE_YARD);
}

cSfsObject cFighter::Hear(char command) {
    for (;;) {
        const cSfsObject message = Game.Next(cSfsMessage::COMMAND);
        if (message.GetText("c") != std::string{'g', '.', command}) continue;
        if (command == eCommand::GAME_READY) Battle = message.GetInt(eSfsKey::ROOM);
        return message.GetObject("p");
    }
}

void cFighter::Meet(cFighter& one, cFighter& other) {
    for (cFighter* each : {&one, &other}) each->Game.Send(cSfsMessage::Request("l.y", {}, each->mArena));
    for (cFighter* each : {&one, &other}) {
        const cSfsObject start = each->Hear(eCommand::GAME_READY);
        each->Side = start.GetInt(eKey::TEAM);
        each->Turn = start.GetInt(eKey::TURN);
    }
    (one.Side == one.Turn ? one : other).Say(eCommand::START_TURN, cSfsObject().PutText(eKey::INITIAL_HASH, "").PutText(eKey::FINAL_HASH, ""));
    for (cFighter* each : {&one, &other}) each->Hear(eCommand::START_TURN);
}

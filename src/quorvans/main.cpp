// The game.
#include "App.h"
#include "cConstants.h"
#include "quorvans_air.h"
#include <cstdio>

int main(int count, char** arguments) {
    std::vector<std::string> others(arguments + 1, arguments + count);
    const cSettings settings(cSettings::PlayerFolder(), others);
    cConstants::CHAT_ENABLED = false;                   // there is no chat column yet
    ui::App app(true, cConstants::GAME_WIDTH, cConstants::GAME_HEIGHT);
    if (!app.HasWindow()) {
        std::puts("There is no display to show the game on.");
        return 2;
    }
    quorvans_air game(settings);
    game.Start();
    app.Run();
}

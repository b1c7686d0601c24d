// The game.
#include "WebAddress.h"
#include "Window.h"
#include "cConstants.h"
#include "cGameError.h"
#include "portal/cWebPage.h"
#include "quorvans_air.h"
#include <cstdio>

int main(int count, char** arguments) try {
    std::vector<std::string> others(arguments + 1, arguments + count);
    const cSettings settings(cSettings::PlayerFolder(), others);
    if (others.size() == 1 && !ui::WebHost(others[0]).empty()) cWebPage::Address = others[0];           // the link from a letter
    else if (!others.empty()) throw cGameError("There is no option " + others[0]);
    if (!settings.sound) setenv("SDL_AUDIODRIVER", "dummy", 1);
    const int width = ui::Window::DisplayWidth();
    cGlobals::UseChatSlideout = width > 0 && width < cConstants::GAME_WIDTH;
    ui::App app(true, cConstants::GAME_WIDTH_WITH_CHAT(), cConstants::GAME_HEIGHT);
    if (!app.HasWindow()) throw cGameError("There is no display to show the game on.");
    quorvans_air game(settings);
    game.Start();
    app.Run();
    game.Finish();
} catch (const std::exception& fault) {
    std::fprintf(stderr, "%s\n", fault.what());
    return 2;
}

#include "playerProfile.h"
#include "cmpPlayerProfilePopup.h"
#include "frame/shortcuts.h"

void showPlayerProfile(int playerId, bool queue) {
    auto profile = ui::New<cmpPlayerProfilePopup>(playerId);
    if (queue) popups().QueueGenericKivoComponentPopup(std::move(profile));
    else popups().ShowGenericKivoComponentPopup(std::move(profile));
}

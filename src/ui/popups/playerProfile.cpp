#include "playerProfile.h"
#include "cmpPlayerProfilePopup.h"
#include "frame/cPopupMgr.h"

void showPlayerProfile(int playerId, bool queue) {
    auto profile = ui::New<cmpPlayerProfilePopup>(playerId);
    if (queue) cPopupMgr::GetInstance().QueueGenericKivoComponentPopup(std::move(profile));
    else cPopupMgr::GetInstance().ShowGenericKivoComponentPopup(std::move(profile));
}

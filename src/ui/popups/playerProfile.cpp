#include "playerProfile.h"
#include "frame/cPopupMgr.h"

void showPlayerProfile(int /*playerId*/, bool queue) { cPopupMgr::GetInstance().ShowNotBuiltPopup(queue); }

#pragma once
#include "frame/cQuorvansKivoFactory.h"

struct cKongregateGuestPopupData {
    std::function<void()> LoginCB;
};

// All that a guest of the Kongregate portal sees of the game, until he has logged in there.
class cmpKongregateGuestPopup : public cKivoComponent {
public:
    explicit cmpKongregateGuestPopup(cKongregateGuestPopupData data);
    std::string_view ClassName() const override { return "cmpKongregateGuestPopup"; }

private:
    const cKongregateGuestPopupData mData;
};

#pragma once
#include "frame/cmpPopup.h"

struct cCardDef;

// The notice of a card that the player may buy from now on.
class cmpPromoCardUnlockedPopup : public cmpPopup {
public:
    explicit cmpPromoCardUnlockedPopup(int cardDefId);
    std::string_view ClassName() const override { return "cmpPromoCardUnlockedPopup"; }

private:
    void Clicked();

    const cCardDef& mCardDef;
    const bool mIsOfGuilds;                             // they sell it
    ui::Ref<cKivoImage> mBgImage;
};

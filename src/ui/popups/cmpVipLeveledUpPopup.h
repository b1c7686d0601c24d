#pragma once
#include "cMailboxData.h"
#include "frame/cmpPopup.h"

class cmpDynamicCard;

// A level that the player has reached by buying gems, and its gift. Several wait for each other.
class cmpVipLeveledUpPopup : public cmpPopup {
public:
    explicit cmpVipLeveledUpPopup(const cMailboxMessageData& reward);
    std::string_view ClassName() const override { return "cmpVipLeveledUpPopup"; }
    void CleanUp() override;

private:
    ui::Ref<cKivoImage> mPanel;
    ui::Ref<cmpDynamicCard> mCard;                      // lent; none for gems
};

#pragma once
#include "frame/cmpPopup.h"

// All levels that buying gems leads to. From here the player comes back to the gems.
class cmpVipLevelsPopup : public cmpPopup {
public:
    cmpVipLevelsPopup();
    std::string_view ClassName() const override { return "cmpVipLevelsPopup"; }

private:
    void Close();
    ui::Ref<cKivoImage> mPanel;
};

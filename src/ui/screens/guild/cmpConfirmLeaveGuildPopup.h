#pragma once
#include "frame/cmpPopup.h"

// Asks before the player leaves his guild, or ends it as its last member.
class cmpConfirmLeaveGuildPopup : public cmpPopup {
public:
    explicit cmpConfirmLeaveGuildPopup(std::function<void()> leaveGuildCB);             // once it has closed
    std::string_view ClassName() const override { return "cmpConfirmLeaveGuildPopup"; }
private:
    void Close(std::function<void()> then);
    ui::Ref<cKivoImage> mBgImage;
};

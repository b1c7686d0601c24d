#pragma once
#include "frame/cmpPopup.h"

// Explains the lobby to who sees it for the first time.
class cmpSkirmishIntroPopup : public cmpPopup {
public:
    cmpSkirmishIntroPopup();
    std::string_view ClassName() const override { return "cmpSkirmishIntroPopup"; }
private:
    void Close();
    ui::Ref<cKivoImage> mFrame;
};

#pragma once
#include "cmpPopup.h"

class cmpSocialCheckBoxPostToWall;

// Congratulates a new player on his first lesson.
class cmpTutorialCompletePopup : public cmpPopup {
public:
    cmpTutorialCompletePopup();
    std::string_view ClassName() const override { return "cmpTutorialCompletePopup"; }

private:
    void ButtonClicked();

    ui::Ref<cKivoImage> mDialog;
    ui::Ref<cmpSocialCheckBoxPostToWall> mPostToWall;   // none where the portal has no walls
};

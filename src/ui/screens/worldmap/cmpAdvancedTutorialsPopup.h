#pragma once
#include "frame/cmpPopup.h"

struct cAdvancedTutorialDef;

// The lessons that the player may take whenever he likes, and what he gets once he has done them all.
class cmpAdvancedTutorialsPopup : public cmpPopup {
public:
    cmpAdvancedTutorialsPopup();
    std::string_view ClassName() const override { return "cmpAdvancedTutorialsPopup"; }

private:
    void CreateList();
    void CreateCompletionBonusFrame();
    void Show();
    void ClosePopup();
    static void TutorialSelectedCB(const cAdvancedTutorialDef& lesson);

    ui::Ref<cKivoImage> mFrame, mBonus;
};

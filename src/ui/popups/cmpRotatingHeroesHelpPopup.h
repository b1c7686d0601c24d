#pragma once
#include "frame/cmpPopup.h"

// Explains the heroes who come to visit.
class cmpRotatingHeroesHelpPopup : public cmpPopup {
public:
    cmpRotatingHeroesHelpPopup();
    std::string_view ClassName() const override { return "cmpRotatingHeroesHelpPopup"; }
private:
    void Close();
    const ui::Ref<cKivoImage> mPanel;
};

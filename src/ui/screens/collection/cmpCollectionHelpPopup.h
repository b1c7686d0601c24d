#pragma once
#include "frame/cmpPopup.h"

// What can be done with one's cards: scrapping, where that is possible, and foils.
class cmpCollectionHelpPopup : public cmpPopup {
public:
    cmpCollectionHelpPopup();
    std::string_view ClassName() const override { return "cmpCollectionHelpPopup"; }

private:
    void CoverScrapping();
    void CreateSection(double x, const std::string& topic);
    void CreateCaption(double x, double y, const char* text);
    void CloseCB();
    ui::Ref<cKivoImage> mPanel;
};

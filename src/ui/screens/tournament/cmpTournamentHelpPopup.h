#pragma once
#include "frame/cmpPopup.h"

class cmpTournamentHelpPopup : public cmpPopup {        // explains tournaments in a picture
public:
    cmpTournamentHelpPopup();
    std::string_view ClassName() const override { return "cmpTournamentHelpPopup"; }

private:
    void Close();
    const ui::Ref<cKivoImage> mPanel;
};

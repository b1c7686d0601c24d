#pragma once
#include "frame/cmpPopup.h"

// What guilds are for, on one page. A tap on it closes it.
class cmpGuildHelpPopup : public cmpPopup {
public:
    cmpGuildHelpPopup();
    std::string_view ClassName() const override { return "cmpGuildHelpPopup"; }
};

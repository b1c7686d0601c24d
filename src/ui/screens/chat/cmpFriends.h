#pragma once
#include "cmpSidebar.h"

// The players that one knows.
class cmpFriends : public cKivoContainer {
public:
    cmpFriends() : cKivoContainer(Scale(cmpSidebar::WIDTH), Scale(cmpSidebar::HEIGHT)) {}
    std::string_view ClassName() const override { return "cmpFriends"; }
};

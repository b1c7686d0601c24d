#pragma once
#include "cmpPopup.h"

// Asks a player who has played for too long to take a rest. It covers everything until that has been read.
class cmpChinaHealthWarningPopup : public cmpPopup {
public:
    enum eMessageType { MESSAGE_TYPE_FATIGUED, MESSAGE_TYPE_UNHEALTHY };
    explicit cmpChinaHealthWarningPopup(eMessageType);
    std::string_view ClassName() const override { return "cmpChinaHealthWarningPopup"; }
};

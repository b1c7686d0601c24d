// The rooms in which everybody talks.
#pragma once
#include "cGameServer.h"

class cChat {
public:
    explicit cChat(cGameServer& game);
};

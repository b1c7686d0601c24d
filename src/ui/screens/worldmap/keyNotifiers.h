#pragma once
#include "campaign.h"

// Where on a map a sign stands: at gates that the player has tapped, and wherever he finds what they still ask for. On
// another map, that is the way there.
struct cKeyNotifier {
    int NodeId;
    int ItemsMask = 0;                                  // for a gate, which shows by it whether something is missing
};
std::vector<cKeyNotifier> keyNotifiersOn(const cWorldMap& map, int itemsMask);

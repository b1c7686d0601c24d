#pragma once
#include "Node.h"

// What goes over the connection to the game server, and what the computer opponent has chosen, if cConstants switch them on.
void openDebugWindows(ui::Node& layer);

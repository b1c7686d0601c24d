#pragma once

class cConnectionMgr;

// What happens to the player's membership while he plays: others let him in, or out, and wars end.
void listenToGuildEvents(cConnectionMgr& server);

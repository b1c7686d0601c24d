// What administrators do to players, and say to everybody.
#pragma once

class cGameServer;

void offerAdministration(cGameServer& game);

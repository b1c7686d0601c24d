#pragma once

// Opens the profile of any player; `queue`: after the popups that wait already.
void showPlayerProfile(int playerId, bool queue = false);

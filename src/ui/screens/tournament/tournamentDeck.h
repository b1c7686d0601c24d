#pragma once

void editTournamentDeck();                              // the one with which the player takes part. The current scene is gone then

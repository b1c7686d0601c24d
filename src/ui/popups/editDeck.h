#pragma once

// The player chooses a deck, and its editor takes the place of the current screen.
void chooseDeckToEdit();

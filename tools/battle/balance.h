// How often each faction, hero and card wins: the table that data/README.md shows.
#pragma once

// Battles between the decks of the content and 200 random ones, all played by the computer on both sides.
void printBalance(int firstSeed, int games);

// How often a player beats each opponent on the maps, with his first deck and with the decks of the practice arena.
void printCampaign(int firstSeed, int games);

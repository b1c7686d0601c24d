// Posts on the player's wall, because he has just passed a friend of his portal. The game server says who that is.
#pragma once
#include <functional>
#include <vector>

struct cWorldMapBattleData;

std::vector<int> friendIds();                           // on the portal, of those who play: whom the server can be asked about
bool canBoast();                                        // the portal has walls and knows the player, and no lesson is on
void boastOfStars(int before, int now);
// Whoever waits for these goes on once the server has answered, or at once where there is nothing to ask.
void boastOfRating(int before, int now, std::function<void()> then);
void boastOfProgress(const cWorldMapBattleData& battle, std::function<void()> then);
void boastOfSurvival(const cWorldMapBattleData& battle, std::function<void()> then);

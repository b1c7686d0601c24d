// The player's way through the beginner ladder, against a fixed list of opponents.
#pragma once
#include "json.h"

struct cBeginnerLadderData {
    static constexpr int INITIAL_RATING = 1500;

    explicit cBeginnerLadderData(const cJson& saved = nullptr);     // without a saved form, opponents of about that rating
    cJson CreateSerializedObject() const { return cJson::array({TotalWins, Rating, OpponentRatings, int(SeenIntro)}); }

    int TotalWins = 0, Rating = INITIAL_RATING;
    std::vector<int> OpponentRatings;                   // in the order of the definitions
    bool SeenIntro = false;
};

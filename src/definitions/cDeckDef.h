// One deck: cards in the player's order, the hero that leads it, spare cards and its enrolment.
#pragma once
#include "cJson.h"
#include <vector>

struct cDeckDef {
    explicit cDeckDef(std::string name) : DeckName(std::move(name)) {}
    explicit cDeckDef(const char* name) : DeckName(name) {}
    explicit cDeckDef(const cJson& slots);              // the stored form: six slots
    cJson CreateSerializedObject() const;
    void EnrollInLadder(int ladder);
    void KeepAtMost(int copies, int card);              // the sideboard gives first

    std::string DeckName;
    std::vector<int> Deck;                              // an id stands in it once a copy
    int HeroId = 0;
    std::vector<int> Sideboard;
    int EnrolledLadderId = -1, WeeklyId = -1;
};

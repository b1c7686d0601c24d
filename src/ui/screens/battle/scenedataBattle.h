#pragma once
#include "frame/scenedataBase.h"
#include <memory>

class cCardBattle;
struct cBattleData;

struct scenedataBattle : scenedataBase {
    explicit scenedataBattle(std::shared_ptr<cCardBattle> battle, bool showBackButton = false, bool showHeader = false)
        : scenedataBase(showBackButton, showHeader), Battle(std::move(battle)) {}

    std::shared_ptr<cCardBattle> Battle;                // set up by whoever opens the scene; its first phase waits for the screen
};

void startBattle(std::shared_ptr<cBattleData> data, bool isLesson = false);      // against the computer, and shows it

// A busy battle screen as the display sees it, with drawn stand-ins for the art.
#pragma once
#include "Clip.h"
#include "Picture.h"
#include "Stage.h"
#include "Text.h"

struct BattleScene {
    explicit BattleScene(double cardDensity);
    ui::Ref<ui::Stage> stage = ui::New<ui::Stage>(1407, 768);           // the game with its chat column
    std::vector<ui::Ref<ui::Node>> cards;
    std::vector<ui::Ref<ui::Clip>> clips;
};

ui::BitmapRef ComposeCard(int card, double density);

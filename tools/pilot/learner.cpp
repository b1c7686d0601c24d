#include "learner.h"
#include "Text.h"
#include "battlePlayer.h"
#include "cBattleMgr.h"
#include "cGameError.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include <iostream>

static std::string wordsOf(const ui::Node& node) {
    const auto* text = dynamic_cast<const ui::Text*>(&node);
    std::string words = text ? text->Plain() + " " : "";
    for (const auto& child : node.Children()) words += wordsOf(*child);
    return words;
}

static bool isIn(const ui::Node& node, const ui::Node* part) {
    while (part && part != &node) part = part->Parent();
    return part;
}

static bool tapArrow(cPilot& pilot) {
    constexpr double BEHIND_TIP = 30;
    const ui::Node* arrow = pilot.Look("tutorial_arrow");
    if (!arrow) return false;
    const ui::Point tip = arrow->ToStage() * ui::Point{0, arrow->Height() / 2}, tail = arrow->ToStage() * ui::Point{arrow->Width(), arrow->Height() / 2};
    const double part = BEHIND_TIP / std::hypot(tip.x - tail.x, tip.y - tail.y);
    pilot.Tap(ui::Point{tip.x + (tip.x - tail.x) * part, tip.y + (tip.y - tail.y) * part});
    return true;
}

void learn(cPilot& pilot, const std::string& picture, bool skips) {
    constexpr int MOST_TAPS = 1000;
    static constexpr std::array NOT_FOR_LEARNERS{"skip_tutorial_popup_skip_button", "battle_options"};
    pilot.Wait("lesson", 10, [] { return cTutorialSequenceMgr::IsRunning(); });
    std::string said, where;
    int pictures = 0;
    for (int tap = 0; cTutorialSequenceMgr::IsRunning(); ++tap) {
        if (tap == MOST_TAPS) throw cGameError("The lesson does not end");
        pilot.Step(.5);
        const auto popup = cPopupMgr::GetInstance().CurrentPopup();
        const std::string words = popup ? wordsOf(*popup) : "", scene(cSceneMgr::GetInstance().CurrentScene()->ClassName());
        const bool hasMoved = std::exchange(where, scene) != scene;
        if (hasMoved || (!words.empty() && std::exchange(said, words) != words)) {
            pilot.Step(1);                              // until they can be read
            std::cout << (words.empty() ? scene : words) << std::endl;
            if (!picture.empty()) pilot.SavePicture(picture + "-" + std::to_string(++pictures));
        }
        if (!cTutorialSequenceMgr::IsRunning()) return;

        std::vector<ui::Ref<ui::Node>> buttons = pilot.Buttons();
        if (const auto skip = std::ranges::find(buttons, "skip_tutorial_popup_skip_button", [](const auto& button) { return button->name; });
            skips && skip != buttons.end()) {
            pilot.Tap(**skip);
            continue;
        }
        std::erase_if(buttons, [](const auto& button) { return std::ranges::count(NOT_FOR_LEARNERS, button->name) > 0; });
        const auto closing = std::ranges::find_if(buttons, [&](const auto& button) { return popup && isIn(*popup, button.get()); });
        const bool isInBattle = scene == "sceneBattle";
        if (closing != buttons.end()) pilot.Tap(**closing);
        else if (tapArrow(pilot)) continue;
        else if (isInBattle && std::ranges::count(buttons, "battle_button", [](const auto& button) { return button->name; }))
            playTurns(pilot, [](int) {});
        else if (!isInBattle && !buttons.empty()) pilot.Tap(*buttons[std::size_t(tap) % buttons.size()]);
    }
}

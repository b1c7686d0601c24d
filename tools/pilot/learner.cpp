#include "learner.h"
#include "Text.h"
#include "battlePlayer.h"
#include "cBattleMgr.h"
#include "cGameError.h"
#include "frame/cPopupMgr.h"
#include "frame/cSceneMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include <iostream>
#include <random>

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

static void listArrows(const ui::Node& node, std::vector<ui::Point>& targets) {
    constexpr double BEHIND_TIP = 30;
    if (node.name == "tutorial_arrow") {
        const ui::Point tip = node.ToStage() * ui::Point{0, node.Height() / 2}, tail = node.ToStage() * ui::Point{node.Width(), node.Height() / 2};
        const double part = BEHIND_TIP / std::hypot(tip.x - tail.x, tip.y - tail.y);
        targets.push_back({tip.x + (tip.x - tail.x) * part, tip.y + (tip.y - tail.y) * part});
    }
    for (const auto& child : node.Children()) listArrows(*child, targets);
}

static bool tapArrow(cPilot& pilot, std::minstd_rand* mistakes) {
    std::vector<ui::Point> targets;
    listArrows(*ui::App::Current().stage, targets);
    if (targets.empty()) return false;
    const ui::Point target = mistakes ? targets[(*mistakes)() % targets.size()] : targets.back();
    pilot.Tap(target);
    if (mistakes && (*mistakes)() % 2) pilot.Tap(target);
    return true;
}

static void tapAnywhere(cPilot& pilot, std::minstd_rand& mistakes) {
    for (int taps = int(mistakes() % 6); taps > 0 && cTutorialSequenceMgr::IsRunning(); --taps) {
        const ui::Point at{double(mistakes() % std::uint32_t(cConstants::GAME_WIDTH_WITH_CHAT())), double(mistakes() % cConstants::GAME_HEIGHT)};
        const ui::Node* const skip = pilot.Look("skip_tutorial_popup_skip_button");
        const ui::Rect button = skip ? ui::Rect{(skip->ToStage() * ui::Point{}).x, (skip->ToStage() * ui::Point{}).y, skip->Width(), skip->Height()} : ui::Rect{};
        if (!button.Has(at)) pilot.Tap(at);
    }
}

static constexpr std::array NOT_FOR_LEARNERS{"skip_tutorial_popup_skip_button", "battle_options"};

void learn(cPilot& pilot, const cLearner& learner) {
    constexpr int MOST_TAPS = 1000;
    pilot.Wait("lesson", 60, [] { return cTutorialSequenceMgr::IsRunning(); });
    std::string said, where;
    int pictures = 0;
    std::minstd_rand mistakes(learner.Clumsiness);
    std::minstd_rand* const clumsy = learner.Clumsiness ? &mistakes : nullptr;
    for (int tap = 0; cTutorialSequenceMgr::IsRunning(); ++tap) {
        if (tap == MOST_TAPS) throw cGameError("The lesson does not end");
        pilot.Step(clumsy ? .05 * double(mistakes() % 20) : .5);
        if (clumsy) tapAnywhere(pilot, mistakes);
        if (!cTutorialSequenceMgr::IsRunning()) return;
        const auto popup = cPopupMgr::GetInstance().CurrentPopup();
        const auto shown = cSceneMgr::GetInstance().CurrentScene();         // none once the line is lost
        const std::string words = popup ? wordsOf(*popup) : "", scene(shown ? shown->ClassName() : "");
        const bool hasMoved = std::exchange(where, scene) != scene;
        if (hasMoved || (!words.empty() && std::exchange(said, words) != words)) {
            pilot.Step(1);                              // until they can be read
            std::cout << (words.empty() ? scene : words) << std::endl;
            if (!learner.Picture.empty()) pilot.SavePicture(learner.Picture + "-" + std::to_string(++pictures));
        }

        std::vector<ui::Ref<ui::Node>> buttons = pilot.Buttons();
        if (const auto skip = std::ranges::find(buttons, "skip_tutorial_popup_skip_button", [](const auto& button) { return button->name; });
            learner.Skips && skip != buttons.end()) {
            pilot.Tap(**skip);
            continue;
        }
        std::erase_if(buttons, [](const auto& button) { return std::ranges::count(NOT_FOR_LEARNERS, button->name) > 0; });
        const auto closing = std::ranges::find_if(buttons, [&](const auto& button) { return popup && isIn(*popup, button.get()); });
        const bool isInBattle = scene == "sceneBattle";
        if (closing != buttons.end()) pilot.Tap(**closing);
        else if (tapArrow(pilot, clumsy)) continue;
        else if (isInBattle && std::ranges::count(buttons, "battle_button", [](const auto& button) { return button->name; }))
            playTurns(pilot, [](int) {});
        else if (!isInBattle && !buttons.empty()) pilot.Tap(*buttons[std::size_t(tap) % buttons.size()]);
    }
}

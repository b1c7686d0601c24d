// A tutorial that plays by itself: sections of steps, in order. What a step needs stands in its Params.
#pragma once
#include "json.h"
#include <string>
#include <vector>

// Type is kept as plain text. The constructor does not compare it with the names below, so a step
// with an unknown Type is still built.
struct cTutorialStep {
    static constexpr std::string_view STEP_SHOW_DIALOG = "ShowDialog", STEP_HIDE_DIALOG = "HideDialog",
        STEP_SCENE_SEQUENCE = "SceneSequence", STEP_SHOW_ARROW = "ShowArrow", STEP_HIDE_ARROWS = "HideArrows",
        STEP_SHOW_SCENE = "ShowScene", STEP_POP_SCENE = "PopScene", STEP_BEGIN_GLOW = "BeginGlow", STEP_END_GLOW = "EndGlow",
        STEP_GO_TO_MAIN_SCREEN = "GoToMainScreen", STEP_DISPLAY_GOLD_OFFSET = "DisplayGoldOffset",
        STEP_GRANT_REWARD = "GrantReward";

    explicit cTutorialStep(const cJson& object);
    std::string StepName, Type;
    // Kept as raw JSON because its shape depends on Type. Nothing checks it while the step is
    // loaded, so whoever carries out the step has to interpret it.
    cJson Params;
};

struct cTutorialSection {
    explicit cTutorialSection(const cJson& object);
    std::string SectionName;
    std::vector<cTutorialStep> Steps;
};

struct cTutorialSequence {
    explicit cTutorialSequence(const cJson& object);
    std::string SequenceName;
    std::vector<cTutorialSection> Sections;
};

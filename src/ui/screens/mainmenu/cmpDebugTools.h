#pragma once
#include "cKivoTextInput.h"
#include "frame/cQuorvansKivoFactory.h"

// For developers, in the place of the advertisement: begins parts of one's own game anew.
class cmpDebugTools : public cKivoComponent {
public:
    // The panel, and each of its tools. A build for developers switches them on.
    static inline bool SHOW_DEBUG_PANEL = false, SHOW_RESET_ACCOUNT_BUTTON = false, SHOW_RESET_LADDER_QUESTS_BUTTON = false,
        SHOW_RESET_CAMPAIGN_BUTTON = false, SHOW_RESET_COOLDOWN_BUTTON = false, SHOW_ADD_PROGRESS_BUTTON = false;

    cmpDebugTools();
    std::string_view ClassName() const override { return "cmpDebugTools"; }
    double Width() const override { return WIDTH; }
    double Height() const override { return HEIGHT; }

private:
    static constexpr double WIDTH = 476, HEIGHT = 510;
    void AddTool(const char* caption, std::function<void()> run);
    ui::Ref<cKivoTextInput> AddNumber(const char* hint, double x);
    void AddProgress();

    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoTextInput> mMap, mNode;
    double mNextTop = 70;
};

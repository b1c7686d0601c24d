#pragma once
#include "cKivoContainer.h"
#include "cKivoDrag.h"
#include "cKivoLabel.h"
#include <deque>

// A movable window for developers, with the newest text on top. It is faint until the pointer comes.
class cDebugWindow : public cKivoContainer {
public:
    cDebugWindow(double width, double height, const std::string& title);
    std::string_view ClassName() const override { return "cDebugWindow"; }
    void SetTitle(const std::string& title) { mTitle->SetText(title); }
    void AddText(std::string text);
    void Minimise(bool on) { mPaper->visible = !on; }   // to its title, as a click on its corner does

private:
    void FadeTo(double opacity);
    ui::Ref<cKivoContainer> mPaper;
    ui::Ref<cKivoLabel> mTitle, mText;
    std::deque<std::string> mLines;
    cKivoDrag mDrag;
};

#pragma once
#include "cQuorvansKivoFactory.h"

struct cBoxLabelOptions {
    eKivoHAlign hAlign = eKivoHAlign::CENTER;
    double lineSpacing = -4;
    std::string text = "";
    eKivoVAlign vAlign = eKivoVAlign::CENTER;
    bool wraps = false;
};

// A text in its own box, in the middle unless told otherwise. Whatever it says, it keeps its place, and becomes smaller where it
// would not fit. A text that never changes needs no box: `CreateLabelIn` places it once.
class cBoxLabel : public cKivoContainer {
public:
    cBoxLabel(const ui::Rect& box, const cKivoLabelStyleDef& style, double fontSize, const cBoxLabelOptions& options = {});
    std::string_view ClassName() const override { return "cBoxLabel"; }
    std::string Text() const { return mLabel->Text(); }
    void SetText(const std::string&);
    void SetHtmlText(const std::string&);               // never smaller than it says
    void SetLook(const cKivoLabelStyleDef&, double fontSize);
    void Pop();                                         // a changed number jumps
    cKivoLabel& Label() const { return *mLabel; }

private:
    void Fit();
    double mFontSize;
    ui::Ref<cKivoLabel> mLabel;
};

ui::Ref<cBoxLabel> addText(ui::Node& parent, const ui::Rect& box, const cKivoLabelStyleDef& style, double fontSize,
                           const cBoxLabelOptions& options = {});

#pragma once
#include "cmpStorePage.h"
#include <map>

// Pages, and a row of buttons above them that leads from one to the other.
class cmpStoreTabs : public cKivoContainer {
public:
    struct cTab {
        int Index;
        std::string Text;
        const char* ImageName = cQuorvansUiConstants::BUTTON_SIZE_44_146;
        double FontSize = 26;
    };
    using cMakePage = std::function<ui::Ref<cmpStorePage>(int index)>;
    // Buttons are named by the prefix and their index. A tap on one only tells.
    cmpStoreTabs(const std::vector<cTab>& tabs, const std::string& prefix, const cKivoOptions& place, cMakePage makePage,
                 std::function<void(int index)> clicked);
    std::string_view ClassName() const override { return "cmpStoreTabs"; }

    void Select(int index);                             // also of a page that has no button, or where none can be made
    int Selected() const { return mSelected; }          // -1 before the first one
    cmpStorePage* Page(int index) const;                // null before it has been chosen
    const ui::Ref<cKivoHGroup>& Buttons() const { return mButtons; }
    void Disable();                                     // all buttons, for good

private:
    cKivoImage* Button(int index) const;

    const std::string mPrefix;
    const cMakePage mMakePage;
    ui::Ref<cKivoContainer> mContent;
    ui::Ref<cKivoHGroup> mButtons;
    std::map<int, ui::Ref<cmpStorePage>> mPages;
    int mSelected = -1;
};

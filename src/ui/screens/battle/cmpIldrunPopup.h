#pragma once
#include "frame/cmpPopup.h"

struct cIldrunPopupData {
    std::string MessageHtmlText;
    ui::Ref<cKivoComponent> ButtonGroup;                // it fades in last. Or null
};

// The tutorial's guide says something. It stays until a button's callback closes it through the popup manager.
class cmpIldrunPopup : public cmpPopup {
public:
    explicit cmpIldrunPopup(cIldrunPopupData data);
    std::string_view ClassName() const override { return "cmpIldrunPopup"; }
    void SlideDown(std::function<void()> done);

private:
    void BuildBubble(const std::string& html);
    void Show();

    ui::Ref<cKivoComponent> mButtonGroup;
    ui::Ref<cKivoContainer> mContent;                   // all that slides down at the end
    ui::Ref<cKivoImage> mGuide, mBubble;
};

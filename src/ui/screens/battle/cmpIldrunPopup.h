#pragma once
#include "frame/cmpPopup.h"

struct cIldrunPopupData {
    std::string MessageHtmlText;
    ui::Ref<cKivoComponent> ButtonGroup;                // with alpha 0: it fades in last. Or null
};

// The tutorial's guide says something. It stays until a button's callback closes it through the popup manager.
class cmpIldrunPopup : public cmpPopup {
public:
    explicit cmpIldrunPopup(cIldrunPopupData data);
    std::string_view ClassName() const override { return "cmpIldrunPopup"; }
    void SlideDown(std::function<void()> done);
};

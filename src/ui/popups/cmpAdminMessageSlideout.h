#pragma once
#include "frame/cmpPopup.h"

// News from the house: a notice that slides in at the lower right, over whatever goes on, and leaves by itself.
class cmpAdminMessageSlideout : public cmpPopup {
public:
    explicit cmpAdminMessageSlideout(const std::string& message);
    std::string_view ClassName() const override { return "cmpAdminMessageSlideout"; }

private:
    void FadeOut();                                     // once
    ui::Ref<cKivoContainer> mPanel;
};

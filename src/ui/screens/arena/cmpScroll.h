#pragma once
#include "cKivoContainer.h"
#include "cKivoImage.h"

// The paper scroll of a row. There is another one, for what stands out, drawn as a half and its mirror image.
class cmpScroll : public cKivoContainer {
public:
    cmpScroll();
    std::string_view ClassName() const override { return "cmpScroll"; }
    void ShowOther(bool on);

private:
    ui::Ref<cKivoImage> mLeft, mRight;                  // the usual one is whole
};

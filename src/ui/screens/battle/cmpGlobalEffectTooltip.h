#pragma once
#include "frame/cQuorvansKivoFactory.h"

// Tells the rules of a campaign challenge, as they are when it is made.
class cmpGlobalEffectTooltip : public cKivoComponent {
public:
    static constexpr double CMP_WIDTH = 274, CMP_HEIGHT = 106;
    cmpGlobalEffectTooltip();
    std::string_view ClassName() const override { return "cmpGlobalEffectTooltip"; }
    double Width() const override { return CMP_WIDTH; }
    double Height() const override { return CMP_HEIGHT; }
};

#pragma once
#include "cKivoImageBase.h"

struct cKivoImageOptions {
    std::optional<ui::Filter> bitmapFilter;
    cKivoCB clickCB;
    ui::BitmapRef hoverBitmap, inactiveBitmap;          // of a button: on the lower left corner of the normal one
    bool isButton = false, isToggle = false;
    bool normalToggleHighlight = false;
};

class cKivoImage : public cKivoImageBase {
public:
    explicit cKivoImage(ui::BitmapRef bitmap, cKivoImageOptions options = {});     // null: empty
    std::string_view ClassName() const override { return "cKivoImage"; }
    ui::BitmapRef GetBitmap(eKivoButtonState state = eKivoButtonState::NORMAL) const;
    void SetBitmap(eKivoButtonState, ui::BitmapRef);    // only for a state that has one
};

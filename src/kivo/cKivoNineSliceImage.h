#pragma once
#include "cKivoImageBase.h"

struct cKivoNineSliceOptions {
    std::optional<std::uint32_t> activeColor;           // tints a grey source
    cKivoCB clickCB;
    bool isButton = false;
    std::optional<cKivoNineSliceDef> nineSliceDefIn, nineSliceDefInactive;      // under the pointer; inactive
};

// A frame or panel of any size, drawn anew for each.
class cKivoNineSliceImage : public cKivoImageBase {
public:
    cKivoNineSliceImage(cKivoNineSliceDef def, double width, double height, cKivoNineSliceOptions options = {});
    std::string_view ClassName() const override { return "cKivoNineSliceImage"; }
    void CleanUp() override;
    void Resize(double width, double height) override;
    int SliceWidth() const;                             // of the borders
    int SliceHeight() const;
private:
    struct cSource { eKivoButtonState State; cKivoNineSliceDef Def; ui::BitmapRef Bitmap; };
    std::vector<cSource> mSources;
    std::optional<std::uint32_t> mActiveColor;
};

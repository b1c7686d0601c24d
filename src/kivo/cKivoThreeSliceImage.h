#pragma once
#include "cKivoImageBase.h"

struct cKivoThreeSliceOptions {
    cKivoCB clickCB;
    bool isButton = false;
    double scale = 1;                                   // of the source
    std::optional<cKivoThreeSliceDef> threeSliceDefIn, threeSliceDefInactive;   // under the pointer; inactive
};

// A banner or title bar of any width, as high as its source.
class cKivoThreeSliceImage : public cKivoImageBase {
public:
    cKivoThreeSliceImage(cKivoThreeSliceDef def, double width, cKivoThreeSliceOptions options = {});
    std::string_view ClassName() const override { return "cKivoThreeSliceImage"; }
    void CleanUp() override;
    void Resize(double width, double height) override;  // the height does not count
    ui::BitmapRef GetBitmapData() const;
private:
    struct cSource { eKivoButtonState State; cKivoThreeSliceDef Def; ui::BitmapRef Bitmap; };
    std::vector<cSource> mSources;
};

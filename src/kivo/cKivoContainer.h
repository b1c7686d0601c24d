#pragma once
#include "cKivoComponent.h"

// A frame of fixed size for other components, whatever they cover.
class cKivoContainer : public cKivoComponent {
public:
    cKivoContainer(double width, double height) : mWidth(width), mHeight(height) {}
    std::string_view ClassName() const override { return "cKivoContainer"; }
    double Width() const override { return mWidth; }
    double Height() const override { return mHeight; }
    void Resize(double width, double height) override;  // moves nothing
private:
    double mWidth, mHeight;
};

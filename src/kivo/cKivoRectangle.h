#pragma once
#include "Shape.h"
#include "cKivoComponent.h"

struct cKivoRectangleOptions {
    double ellipseHeight = 0, ellipseWidth = 0;         // of the ellipse in its corners
    double fillAlpha = 1;
    std::uint32_t fillColor = 0;
    bool fillRect = true;
    std::uint32_t outlineColor = 0;
    double outlineThickness = 2;                        // 0: none
};

class cKivoRectangle : public cKivoComponent {
public:
    cKivoRectangle(double width, double height, cKivoRectangleOptions options = {});
    std::string_view ClassName() const override { return "cKivoRectangle"; }
    double Width() const override { return mWidth; }    // without the outline
    double Height() const override { return mHeight; }
    void Resize(double width, double height) override;
    void SetWidth(double width) { Resize(width, mHeight); }
    void SetHeight(double height) { Resize(mWidth, height); }
    const cKivoRectangleOptions& Look() const { return mLook; }
    void SetLook(cKivoRectangleOptions);                // and draws it
private:
    void Draw();

    double mWidth, mHeight;
    cKivoRectangleOptions mLook;
    ui::Ref<ui::Shape> mShape;
};

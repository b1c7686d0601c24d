#pragma once
#include "cKivoImage.h"
#include "texts.h"

struct cKivoCheckBoxOptions {
    double boxCorner = 0;                               // its radius
    double boxFillAlpha = 1;                            // of the whole box
    std::uint32_t boxFillColor = 0xFFFFFF, boxOutlineColor = 0;
    int boxOutlineSize = 1, boxSize = int(Scale(25));
    int gap = int(Scale(5));                            // between box and label
    double imageBitmapDataScale = 1;
    int imageBottom = 0, imageLeft = 0;                 // margins of the check mark within the box
    bool selected = true;
};

class cKivoCheckBox : public cKivoComponent {
public:
    using cChangedCB = std::function<void(cKivoCheckBox&)>;
    cKivoCheckBox(ui::Ref<cKivoComponent> label, const std::string& imageName, cChangedCB changeCB, cKivoCheckBoxOptions options = {});
    void CleanUp() override;
    bool Selected() const { return mSelected; }
    void SetSelected(bool);                             // calls back, whether or not that is a change
    cChangedCB ChangedCallback;
    const ui::Ref<cKivoComponent>& Label() const { return mLabel; }
    double Width() const override { return mWidth; }    // as it was made, whatever the label says later
    double Height() const override { return mHeight; }
private:
    bool mSelected;
    int mWidth = 0, mHeight = 0;
    ui::Ref<cKivoImage> mCheckImage;
    ui::Ref<cKivoComponent> mLabel;
};

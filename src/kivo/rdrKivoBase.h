#pragma once
#include "cKivoComponent.h"

// What a grid gives to each renderer that it makes. A renderer hands it on to this base.
struct cRendererArgs {
    cKivoRow Data;                                      // never null
    cKivoCB MouseClickCB, MouseOverCB, MouseOutCB;      // the grid's; the renderer sets them on itself or on its parts
    std::shared_ptr<cComponentData> ComponentData;      // names row, place and renderer to those callbacks
    bool OnScreen = false;
    bool IsButton = false;
};

// Base of all renderers: each shows one row of a list. A renderer class has static numbers RDR_WIDTH and RDR_HEIGHT, the
// size of a cell, and a constructor that takes the arguments above.
class rdrKivoBase : public cKivoComponent {
public:
    explicit rdrKivoBase(cRendererArgs args);
    void CleanUp() override;
    const cKivoRow& Data() const { return mData; }
    virtual void UpdateData(const cKivoRow&);           // shows another row; null, and it should hide itself
    virtual void OnScreen(bool firstTime);
    virtual void OffScreen() { mOnScreen = false; }
    bool IsOnScreen() const { return mOnScreen; }
    bool Initialized() const { return mInitialized; }   // it has been on screen

protected:
    cKivoCB mMouseClickRendererCB, mMouseOverRendererCB, mMouseOutRendererCB;
private:
    cKivoRow mData;
    bool mOnScreen, mInitialized;
};

// A class of renderers, as the grids take it: `RendererClass<rdrCard>()`.
struct cRendererClass {
    double Width, Height;
    std::function<ui::Ref<rdrKivoBase>(cRendererArgs)> Make;
};
template <class Renderer> cRendererClass RendererClass() {
    return {Renderer::RDR_WIDTH, Renderer::RDR_HEIGHT, [](cRendererArgs args) { return ui::New<Renderer>(std::move(args)); }};
}

using cKivoFilter = std::function<bool(const rKivoBase&)>;              // true keeps the row
using cKivoOrder = std::function<int(const rKivoBase&, const rKivoBase&)>;      // below 0: the first comes first

#pragma once
#include "cKivoContainer.h"
#include "frame/cQuorvansKivoFactory.h"
#include "portal/cPortalInst.h"

// A page of the store, as large as the game. It is built when it is first chosen, and kept: what has to happen each time
// that the player comes to it belongs in `Shown`.
class cmpStorePage : public cKivoContainer {
public:
    std::string_view ClassName() const override { return "cmpStorePage"; }
    void SetVisible(bool);
    virtual void Update() {}                            // the player has other things, or other means, than before

protected:
    cmpStorePage() : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)) { mUiFactory.CreateContainer(0, 0, Width(), Height()); }
    virtual void Shown() {}
    virtual void Hidden() {}
    static void FadeToBackground(const std::string& imageName);     // of the whole store
    // In the middle of its box, and smaller if it would not fit.
    ui::Ref<cKivoLabel> Write(ui::Rect box, const cKivoLabelStyleDef& style, double fontSize, const std::string& text, const cKivoOptions& options = {});

    // ---- real money. The device's store may answer late, or not at all: a page asks whenever it is shown, until it has them
    void AskForPrices(const std::vector<std::string>& items);
    virtual void PricesReceived() {}
    const cPortalInst::cPriceList& Prices() const { return mPrices; }
    std::string PriceOf(const std::string& item) const;             // "" for one that the store does not know

    cQuorvansKivoFactory mUiFactory{*this};
private:
    cPortalInst::cPriceList mPrices;
};

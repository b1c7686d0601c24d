#pragma once
#include "cKivoContainer.h"
#include "frame/cQuorvansKivoFactory.h"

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
    static void FadeToBackground(const std::string& imageName);     // of the whole store

    cQuorvansKivoFactory mUiFactory{*this};
};

#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "names.h"

// A side's discard pile: its top card, its size, and on a tap the list of its cards until the next update.
class cmpDiscardPile : public cKivoComponent {
public:
    explicit cmpDiscardPile(eTeam team);
    std::string_view ClassName() const override { return "cmpDiscardPile"; }
    void CleanUp() override;
    double Width() const override;                      // 53 x 73, the opponent's 38 x 52
    double Height() const override;
    void UpdateDisplay();

private:
    const eTeam mTeam;
};

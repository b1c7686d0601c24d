#pragma once
#include "frame/cQuorvansKivoFactory.h"

// How many days of this month the player has come, on the way to two gifts.
class cmpMonthlyLoginBonus : public cKivoComponent {
public:
    explicit cmpMonthlyLoginBonus(int logins);
    std::string_view ClassName() const override { return "cmpMonthlyLoginBonus"; }
    double Width() const override { return Scale(583); }
    double Height() const override { return Scale(115); }

private:
    ui::Ref<cKivoComponent> CreateBar(int logins);
    ui::Ref<cKivoComponent> CreateChest(bool isReached);

    cQuorvansKivoFactory mUiFactory{*this};
};

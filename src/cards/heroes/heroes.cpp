#include "classes.h"

namespace {

// Brings abilities of its own, whatever its table, its levels or the rules of the battle say.
struct cHeroInst49 final : cHeroInst {
    void CreateAbilities(const cLevels&) override {
        static const cParams TWO_CHARGES{{.Key = "Charges", .Number = 2}};
        SetAbility(0, "cHeroAbilityNew_49", TWO_CHARGES, 1);
        SetAbility(1, "cHeroAbilityNew_78", TWO_CHARGES, 1);
        SetAbility(2, "cHeroAbilityNew_47", TWO_CHARGES, 1);
    }
};

}

// All others differ only in their tables, and share one class. Of two rows with one name the later one counts.
cClassTable heroes() {
#define PLAIN(id) classRow<cHeroInst>("cHeroInst" #id)
#define TEN(tens) PLAIN(tens##0), PLAIN(tens##1), PLAIN(tens##2), PLAIN(tens##3), PLAIN(tens##4), PLAIN(tens##5), PLAIN(tens##6), \
    PLAIN(tens##7), PLAIN(tens##8), PLAIN(tens##9)
    static constexpr cClass rows[]{TEN(), TEN(1), TEN(2), TEN(3), TEN(4), TEN(5), TEN(6), TEN(7), PLAIN(80), PLAIN(81), PLAIN(82), PLAIN(83),
                                   classRow<cHeroInst49>("cHeroInst49")};
    return rows;
}

#pragma once
#include "cKivoContainer.h"
#include "cKivoLabel.h"
#include "names.h"

// The name of a card or hero and that of its faction. Pictures of cards carry neither, so this lies over all of them.
class cCardNames : public cKivoContainer {
public:
    cCardNames(double scale, double nameSize, double factionSize);      // of the card below; sizes are those at full size
    void Show(const std::string& name, eQuorvans faction, bool isLimitedEdition = false);
    ui::Ref<cKivoLabel> Name, Faction;
private:
    const double mNameSize;
};

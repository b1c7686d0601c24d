#pragma once
#include "cKivoContainer.h"

// One card as a picture, with its name over it.
class cmpStaticCard : public cKivoContainer {
public:
    cmpStaticCard(int cardDefId, double scalePercent, bool isFoil = false, bool isLimitedEdition = false, bool isAlternateArt = false)
        : cKivoContainer(256 * scalePercent / 100, 358 * scalePercent / 100), mCardDefId(cardDefId) {
        (void)isFoil, (void)isLimitedEdition, (void)isAlternateArt;
    }
    int CardDefId() const { return mCardDefId; }
private:
    int mCardDefId;
};

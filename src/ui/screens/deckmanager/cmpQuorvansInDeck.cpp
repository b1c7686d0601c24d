/*
 * Shows a row of faction icons, which ignores the pointer, and rebuilds it only when the list of
 * names changes.
 */
#include "cmpQuorvansInDeck.h"

cmpQuorvansInDeck::cmpQuorvansInDeck() : cKivoContainer(Scale(326), Scale(46)) {
    pointer = pointerChildren = false;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    updateDisplay({"light", "mystical", "ancient", "dark", "elemental", "alchemy"});
}

void cmpQuorvansInDeck::updateDisplay(const std::vector<std::string>& quorvans) {
    // Stores the new names and compares the old ones in one step; an equal list, order included,
    // keeps its icons.
    if (std::exchange(mQuorvans, quorvans) == quorvans) return;
    discard(mIcons);
    cKivoGroup::cElements icons;
    for (const std::string& quorvan : quorvans) icons.push_back(mUiFactory.CreateImage(0, 0, "quorvan_" + quorvan));
    mIcons = mUiFactory.CreateHGroup(0, 0, std::move(icons), Scale(6), {.hAlign = eKivoHAlign::CENTER});
}

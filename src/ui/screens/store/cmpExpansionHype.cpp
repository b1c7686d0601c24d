/*
 * Shows a set's logo above a countdown to its presale; the page keeps a reference to the set,
 * which must outlive it.
 */
#include "cmpExpansionHype.h"
#include "scenedataStore.h"

cmpExpansionHype::cmpExpansionHype(const cExpansionDef& set) : mExpansionDef(set) {
    mUiFactory.CreateImage(0, Scale(84), "set_logo_" + std::to_string(set.DefId), {.bitmapDataScale = Scale(.9)}, {.filters = {{cQuorvansUiConstants::DropShadow}}, .hAlign = eKivoHAlign::CENTER});
    CountDown({212, 590, 600, 90}, cQuorvansUiConstants::LabelStyleHeaderKelmScot, 72, {set.PresaleDateUtc, scenedataStore::TAB_INDEX_PRESALE});
}

// What the grids have in common: they make renderers, filter and sort.
#pragma once
#include "cKivoImage.h"
#include "rdrKivoBase.h"
#include <algorithm>
#include <iterator>
#include <span>

using cRenderers = std::vector<ui::Ref<rdrKivoBase>>;

// Each renderer gets component data of its own, which name its row, its place and itself.
ui::Ref<rdrKivoBase> makeRenderer(const cRendererClass&, const cKivoRow&, int gridIndex, cRendererArgs);

// What renderers call. Never null, or they would not react to the pointer at all.
cKivoCB relay(cKivoCB ownersCB, int sound = cKivoSounds::NONE);
template <class Options> cRendererArgs relays(const Options& options, int clickSound = cKivoSounds::NONE, int overSound = cKivoSounds::NONE) {
    return {.MouseClickCB = relay(options.mouseClickRendererCB, clickSound), .MouseOverCB = relay(options.mouseOverRendererCB, overSound),
            .MouseOutCB = relay(options.mouseOutRendererCB)};
}

double lengthOf(int cells, double cell, double gap);    // of a row or column of cells, which have whole units

ui::Ref<cKivoImage> makeImageButton(const std::string& imageName, double scale = 1);

double pictureWidth(const std::string& imageName);      // 0: there is none

// An upright bar of three pictures, "NAME_top", "NAME_center" and "NAME_bottom", of which the second stretches. Where the
// others don't fit into the length, they jut out alike above and below.
void addUprightBar(ui::Node& parent, const std::string& name, double centreX, double top, double length);

void takeOffScreen(rdrKivoBase&);                       // if it is there

// The rows from the given one on, also in the component data. Beyond the last one there is null, and the renderer hides.
void showRows(const cRenderers&, const std::vector<cKivoRow>&, int first);

inline const rKivoBase& rowOf(const cKivoRow& row) { return *row; }
inline const rKivoBase& rowOf(const ui::Ref<rdrKivoBase>& renderer) { return *renderer->Data(); }

template <class Item> std::vector<Item> filtered(const std::vector<Item>& items, const cKivoFilter& filter) {
    std::vector<Item> kept;
    std::ranges::copy_if(items, std::back_inserter(kept), [&](const Item& item) { return !filter || filter(rowOf(item)); });
    return kept;
}

// Screens' orders may contradict themselves, which std::sort does not survive. What is equal keeps its order.
template <class Item> std::vector<Item> sorted(std::span<const Item> items, const cKivoOrder& order) {
    if (items.size() < 2) return {items.begin(), items.end()};
    const std::size_t half = items.size() / 2;
    const auto front = sorted(items.first(half), order), back = sorted(items.subspan(half), order);
    std::vector<Item> all;
    for (auto a = front.begin(), b = back.begin(); a != front.end() || b != back.end();) {
        const bool takesBack = a == front.end() || (b != back.end() && order(rowOf(*a), rowOf(*b)) > 0);
        all.push_back(takesBack ? *b++ : *a++);
    }
    return all;
}
template <class Item> void sortRows(std::vector<Item>& items, const cKivoOrder& order) {
    if (order) items = sorted(std::span<const Item>(items), order);
}

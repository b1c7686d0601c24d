// Lists of numbers.
#pragma once
#include "rdrKivoBase.h"
#include "toolkit.h"

struct rNumber : rKivoBase {
    explicit rNumber(int number) : Number(number) {}
    int Number;
};
// The cast is unchecked, so rows passed here, or to the functions below, must be rNumber.
inline int numberOf(const rKivoBase& row) { return static_cast<const rNumber&>(row).Number; }
// Negative when a comes first, zero for equal numbers; the difference must fit in an int.
inline int byNumber(const rKivoBase& a, const rKivoBase& b) { return numberOf(a) - numberOf(b); }
inline int backwards(const rKivoBase& a, const rKivoBase& b) { return numberOf(b) - numberOf(a); }
inline bool isEven(const rKivoBase& row) { return numberOf(row) % 2 == 0; }

inline cKivoRows numbers(int count) {                   // from 0
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (int i = 0; i < count; ++i) rows->push_back(std::make_shared<rNumber>(i));
    return rows;
}

class rdrNumber : public rdrKivoBase {
public:
    // The constant carries a fraction, whereas Width() answers 40, the width of the picture.
    static constexpr double RDR_WIDTH = 40.9, RDR_HEIGHT = 30;
    explicit rdrNumber(cRendererArgs args) : rdrKivoBase(std::move(args)) {
        Add(ui::New<ui::Picture>(plainBitmap(40, 30)));
        SetIsButton(true);
        // Passes the mouse events on to the callbacks held by the base, which therefore has to be
        // constructed first.
        SetCustomClickCB(mMouseClickRendererCB);
        SetCustomMouseOverCB(mMouseOverRendererCB);
        SetCustomMouseOutCB(mMouseOutRendererCB);
    }
    double Width() const override { return 40; }
    double Height() const override { return 30; }
    // Adds 1 when firstTime is true and 0 otherwise, then leaves the rest to the base.
    void OnScreen(bool firstTime) override { FirstTimes += firstTime, rdrKivoBase::OnScreen(firstTime); }
    int FirstTimes = 0;
};

// What stands on the display, in the order of its places: "3 4 5".
template <class Renderers> std::string shown(const Renderers& renderers) {
    std::vector<const rdrKivoBase*> attached;
    for (auto& renderer : renderers)
        if (renderer->OnStage() && renderer->Data()) attached.push_back(renderer.get());
    // Sorted by place on the stage, first by y and then by x, so the text reads row by row however
    // the renderers are ordered in the container.
    std::ranges::sort(attached, {}, [](auto renderer) {
        const ui::Point at = renderer->ToStage() * ui::Point{};
        return std::pair(at.y, at.x);
    });
    std::string all;
    for (auto renderer : attached) all += (all.empty() ? "" : " ") + std::to_string(numberOf(*renderer->Data()));
    return all;
}

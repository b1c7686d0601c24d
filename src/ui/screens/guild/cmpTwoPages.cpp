#include "cmpTwoPages.h"
#include "frame/shortcuts.h"

using Styles = cQuorvansUiConstants;
static constexpr double RAISED = -10;                   // the tab that is not chosen: the strip cuts it off

cmpTwoPages::cmpTwoPages(std::array<const char*, 2> tabTexts, int chosen, std::function<void(int)> chosenCB)
    : cKivoContainer(Scale(guild::COLUMN_WIDTH), Scale(guild::COLUMN_HEIGHT)), mChosen(chosen), mChosenCB(std::move(chosenCB)) {
    constexpr double LEFT = 36, TOP = 8, WIDTH = 248, HEIGHT = 62;
    for (int page = 0; page < 2; ++page) {
        const auto& content = mPages[std::size_t(page)] = AddChildComponent(ui::New<cKivoContainer>(Width(), Height()));
        content->visible = page == chosen;
        content->alpha = page == chosen;
    }
    mStrip = AddChildComponent(ui::New<cKivoContainer>(Scale(WIDTH), Scale(HEIGHT)));
    mStrip->x = Scale(LEFT), mStrip->y = Scale(TOP);
    mStrip->clip = ui::Rect{0, 0, Scale(WIDTH), Scale(HEIGHT)};
    for (int tab = 0; tab < 2; ++tab) CreateTab(tab, tabTexts[std::size_t(tab)]);
}

std::vector<ui::Filter> cmpTwoPages::Look(int tab, bool isUnderPointer) const {
    if (tab != mChosen && !isUnderPointer) return {Styles::DropShadow};
    return {Styles::ColorFilterHighlightedMedium, Styles::DropShadow};
}

void cmpTwoPages::CreateTab(int tab, const char* text) {
    constexpr double STEP = 126, WIDTH = 122, HEIGHT = 62;
    constexpr std::uint32_t RED = 0xCC0000;
    const auto button = mTabs[std::size_t(tab)] = mStrip->AddChildComponent(ui::New<cKivoContainer>(Scale(WIDTH), Scale(HEIGHT)));
    button->x = Scale(tab * STEP), button->y = tab == mChosen ? 0 : Scale(RAISED);
    button->name = text;
    cQuorvansKivoFactory factory = guild::factoryOn(*button);
    const auto cloth = mCloths[std::size_t(tab)] = factory.CreateImage(0, 0, "heroes_banner");
    cloth->colour = Styles::Tint(RED);
    cloth->filters = Look(tab);
    factory.CreateLabelIn({Scale(4), Scale(28), Scale(114), Scale(26)}, Styles::LabelStyleHeaderKelmScot, Scale(20), {.text = L(text), .textAlign = ui::TextStyle::Centre});
    button->SetIsButton(true);
    button->AllowMouseOverVisualChanges = false;
    button->MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    button->MouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK;
    button->SetCustomMouseOverCB([this, tab](cComponentData&) { mCloths[std::size_t(tab)]->filters = Look(tab, true); });
    button->SetCustomMouseOutCB([this, tab](cComponentData&) { mCloths[std::size_t(tab)]->filters = Look(tab); });
    button->SetCustomClickCB([this, tab](cComponentData&) {
        if (tab != mChosen) Choose(tab);
    });
}

void cmpTwoPages::Choose(int chosen) {
    constexpr double MOVE = .25, FADE = .5;
    mChosen = chosen;
    for (int page = 0; page < 2; ++page) {
        const auto at = std::size_t(page);
        mCloths[at]->filters = Look(page);
        mPages[at]->pointerChildren = page == chosen;   // while both can be seen
        timer().Animate(mTabs[at], MOVE).To<&ui::Node::y>(page == chosen ? 0 : Scale(RAISED));
        timer().Animate(mPages[at], FADE).To<&ui::Node::alpha>(page == chosen).Step([content = mPages[at].get()] { content->visible = content->alpha > 0; });
    }
    if (mChosenCB) mChosenCB(chosen);
}

void cmpTwoPages::LockTabs() {
    mStrip->pointer = mStrip->pointerChildren = false;
    mTabs[std::size_t(1 - mChosen)]->SetEnabled(false);
}

#include "cmpStoreTabs.h"
#include "sceneStore.h"

using Look = cQuorvansUiConstants;

cmpStoreTabs::cmpStoreTabs(const std::vector<cTab>& tabs, const std::string& prefix, const cKivoOptions& place, cMakePage makePage,
                           std::function<void(int index)> clicked)
    : cKivoContainer(Scale(cConstants::GAME_WIDTH), Scale(cConstants::GAME_HEIGHT)), mPrefix(prefix), mMakePage(std::move(makePage)) {
    constexpr double GAP = 5;
    cQuorvansKivoFactory factory(*this);
    mContent = factory.CreateContainer(0, 0, Width(), Height());
    factory.CreateContainer(0, 0, Width(), Height());
    cKivoGroup::cElements buttons;
    for (const cTab& tab : tabs)
        buttons.push_back(factory.CreateQuorvansButton(0, 0, tab.ImageName, [clicked, index = tab.Index](cComponentData&) { clicked(index); }, tab.Text,
            {.fontSizeOverride = Scale(tab.FontSize)}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = prefix + std::to_string(tab.Index)}));
    mButtons = factory.CreateHGroup(0, 0, std::move(buttons), Scale(GAP), place);
}

cKivoImage* cmpStoreTabs::Button(int index) const { return dynamic_cast<cKivoImage*>(mButtons->Find(mPrefix + std::to_string(index))); }

cmpStorePage* cmpStoreTabs::Page(int index) const {
    const auto page = mPages.find(index);
    return page == mPages.end() ? nullptr : page->second.get();
}

void cmpStoreTabs::Select(int index) {
    constexpr ui::Filter GLOW{.colour = opaque(Look::COLOR_WHITE), .blur = 6, .strength = 3};
    if (cKivoImage* button = Button(mSelected)) button->filters = {Look::DropShadow};
    if (cmpStorePage* page = Page(mSelected)) page->SetVisible(false);
    mSelected = index;
    if (cKivoImage* button = Button(index)) button->filters = {Look::DropShadow, GLOW};
    if (!Page(index))
        if (const auto page = mMakePage(index)) mContent->AddChildComponent(mPages[index] = page);
    if (cmpStorePage* page = Page(index)) page->SetVisible(true);
}

void cmpStoreTabs::Disable() {
    mButtons->SetEnabled(false);
    mButtons->pointerChildren = false;
}

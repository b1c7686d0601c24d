#include "cmpCraftingPanel.h"
#include "cardface/cSwfCache.h"
#include "frame/cBoxLabel.h"
#include "frame/shortcuts.h"
#include "rdrCraftableItem.h"

using Look = cQuorvansUiConstants;

static constexpr double WIDTH = 340, HEIGHT = 294;

cmpCraftingPanel::cmpCraftingPanel(int minEssence) : cKivoContainer(Scale(WIDTH), Scale(HEIGHT)) {
    constexpr double CORNERS = 24;                      // of the ellipse in them
    const auto window = mUiFactory.CreateContainer(0, 0, Width(), Height());
    window->layer = true;
    window->clip = ui::Rect{0, 0, Width(), Height()};
    mSheets = window->Add(ui::New<cKivoContainer>(Width(), 2 * Height()));
    CreateInstructions(minEssence);
    CreatePossibleCards();
    window->Add(mUiFactory.CreateRectangle(0, 0, Width(), Height(), {.ellipseHeight = CORNERS, .ellipseWidth = CORNERS, .outlineThickness = 0},
                                           {.mouseChildren = false, .mouseEnabled = false}))->blend = ui::Blend::Keep;
}

void cmpCraftingPanel::CleanUp() {
    SafeCleanUpSwf(mSearchingSwf);
    cKivoContainer::CleanUp();
}

// ---- the two sheets

void cmpCraftingPanel::CreateInstructions(int minEssence) {
    constexpr double ICON = .5, FONT_SIZE = 22, LEFT = 24, LINE_WIDTH = 226, FULL_WIDTH = 292, LINE_HEIGHT = 64;
    mSheets->Add(mUiFactory.CreateImage(0, 0, "crafting_panel"));
    const auto line = [&](double y, double width, const std::string& text) {
        addText(*mSheets, {Scale(LEFT), Scale(y), Scale(width), Scale(LINE_HEIGHT)}, Look::LabelStyleBodyKomika, Scale(FONT_SIZE), {.text = text, .wraps = true});
    };
    line(22, LINE_WIDTH, L("crafting_instructions_text_1"));
    line(112, LINE_WIDTH, replaceFirst(L("crafting_instructions_text_2"), "[MinEssence]", std::to_string(minEssence)));
    line(206, FULL_WIDTH, L("crafting_instructions_text_3"));
    mSheets->Add(mUiFactory.CreateImage(Scale(258), Scale(24), "crafting_stone", {.bitmapDataScale = Scale(ICON)}));
    mSheets->Add(mUiFactory.CreateImage(Scale(258), Scale(114), "crafting_essence", {.bitmapDataScale = Scale(ICON)}));
}

void cmpCraftingPanel::CreatePossibleCards() {
    constexpr double FONT_SIZE = 24, TOP = 10;
    mPossibleCards = mSheets->Add(ui::New<cKivoContainer>(Width(), Height()));
    mPossibleCards->y = Height();
    mPossibleCards->Add(mUiFactory.CreateImage(0, 0, "crafting_panel"));
    mHeader = mPossibleCards->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(FONT_SIZE), {},
        {.hAlign = eKivoHAlign::CENTER, .top = Scale(TOP), .vAlign = eKivoVAlign::TOP, .visible = false}));
    CreateSearching();
}

void cmpCraftingPanel::CreateSearching() {
    constexpr double SIZE = .75, CLIP_WIDTH = 120, FONT_SIZE = 22, CLIP_TOP = 84, TEXT_TOP = 186;
    mSearching = mPossibleCards->Add(ui::New<cKivoContainer>(Width(), Height()));
    mSearching->pointer = mSearching->pointerChildren = mSearching->visible = false;
    addText(*mSearching, {0, Scale(TEXT_TOP), Width(), Scale(30)}, Look::LabelStyleBodyKomika, Scale(FONT_SIZE), {.text = L("crafting_calculating_chances_text")});
    const auto play = [left = (Width() - Scale(CLIP_WIDTH) * SIZE) / 2](cKivoSwf& clip) {
        clip.scaleX = clip.scaleY = Scale(SIZE);
        clip.x = left, clip.y = Scale(CLIP_TOP);
        clip.Play();
    };
    mSearchingSwf = mSearching->Add(cGlobals::SwfCache->GetSwf("assets/swf/searching_icon", play));
    if (mSearchingSwf->HasClip()) play(*mSearchingSwf);
}

// ---- from one to the other

void cmpCraftingPanel::SlideTo(double y, std::function<void()> then) {
    constexpr double SECONDS = .5, DELAY = .01;
    if (mSlide) mSlide->Finish();
    mSlide = timer().Animate(mSheets, SECONDS).To<&ui::Node::y>(y).Ease(ui::ease::CubicOut).Delay(DELAY).Done(std::move(then));
}

void cmpCraftingPanel::ForgetCards() { mHeader->visible = mSearching->visible = false; }

void cmpCraftingPanel::ShowInstructions(bool atOnce) {
    if (!mShowingInstructions || atOnce) SlideTo(0, [this] { ForgetCards(); });
    if (atOnce) mSlide->Finish();
    mShowingInstructions = true;
}

void cmpCraftingPanel::ShowSearching() {
    if (std::exchange(mShowingInstructions, false)) SlideTo(-Height(), nullptr);        // first: it may end the way back, which hides both
    mHeader->visible = false;
    mSearching->visible = true;
}

// ---- the cards

void cmpCraftingPanel::RemoveOptions() { discard(mOptions); }

void cmpCraftingPanel::ShowOptions(const std::vector<cCraftingOption>& options) {
    constexpr double MARGIN = 10, FONT_SIZE = 22, BOX_HEIGHT = 160;
    RemoveOptions();
    mSearching->visible = false;
    mHeader->SetText(replaceFirst(L("crafting_potential_creations_text"), "[Num]", std::to_string(options.size())));
    mHeader->visible = true;
    mOptions = mPossibleCards->Add(ui::New<cKivoContainer>(Width(), Height()));
    if (!options.empty()) return CreateList(options);
    addText(*mOptions, {Scale(MARGIN), Height() - Scale(BOX_HEIGHT + MARGIN), Width() - 2 * Scale(MARGIN), Scale(BOX_HEIGHT)}, Look::LabelStyleBodyKomika,
            Scale(FONT_SIZE), {.text = L("crafting_status_no_options"), .wraps = true});
}

void cmpCraftingPanel::CreateList(const std::vector<cCraftingOption>& options) {
    constexpr int ROWS = 6;
    constexpr double LEFT = 12, TOP = 55, GAP = 5, BUTTONS_GAP = 10, BUTTON = .85, BUTTON_WIDTH = 36, BUTTON_HEIGHT = 44;
    const auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (const cCraftingOption& option : options) rows->push_back(std::make_shared<rCraftableItemData>(option, int(rows->size())));
    // An arrow on its side, left or right of the middle.
    const auto pageButton = [&](bool isNext) {
        const auto button = mOptions->Add(ui::New<cKivoContainer>(Scale(BUTTON_HEIGHT * BUTTON), Scale(BUTTON_WIDTH * BUTTON)));
        button->x = Width() / 2 + (isNext ? -button->Width() - Scale(BUTTONS_GAP) / 2 : Scale(BUTTONS_GAP) / 2);
        button->y = Scale(TOP + ROWS * rdrCraftableItem::RDR_HEIGHT + GAP);
        button->filters = {Look::DropShadow};
        button->MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
        button->name = isNext ? "next_page" : "previous_page";
        const auto arrow = button->Add(mUiFactory.CreateImage(0, 0, "arrow_small_blue_right", {.bitmapDataScale = Scale(BUTTON)}));
        arrow->rotation = isNext ? 90 : -90;
        (isNext ? arrow->x : arrow->y) = isNext ? button->Width() : button->Height();
        return button;
    };
    const auto next = pageButton(true), previous = pageButton(false);
    mOptions->Add(mUiFactory.CreateSwapGrid(Scale(LEFT), Scale(TOP), RendererClass<rdrCraftableItem>(), rows, ROWS, 1,
        {.hideDisabledPageButtons = false, .nextPageButton = next, .previousPageButton = previous}), 0);
}

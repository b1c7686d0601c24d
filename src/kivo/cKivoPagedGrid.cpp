/*
 * Shows rows of data as a grid of renderers, a page at a time. mChildren holds a renderer for each
 * row, mVisibleChildren those that pass the filter, in sorted order, and mCurIndex is where the
 * page starts. Steps, scrolling and filtering end in ShowFrom, which moves that index, updates the
 * buttons, exchanges the renderers on screen and calls Redraw to place them and report a new page
 * number. The two derived grids differ in PlacePage, which fills row by row or column by column,
 * and in their buttons.
 */
#include "cKivoPagedGrid.h"
#include "cGameError.h"
#include "listTools.h"

cKivoPagedGrid::cKivoPagedGrid(const cRendererClass& rendererClass, cKivoRows data, int rows, int columns, cSetup setup)
    : mRdrClass(rendererClass), mNumRows(rows), mNumCols(columns), mSetup(std::move(setup)), mData(std::move(data)) {
    // The owner's callback is copied into the wrapper before the wrapper takes its place. This
    // must precede the loop below, as MakeRenderer hands each renderer a copy of the callbacks.
    mSetup.Callbacks.MouseOverCB = [this, ownersCB = mSetup.Callbacks.MouseOverCB](cComponentData& cell) {
        cKivoSounds::Play(MouseOverSound);
        ownersCB(cell);
    };
    for (int i = 0; auto& row : *mData) {
        mChildren.push_back(MakeRenderer(row, i, i < PageSize()));
        ++i;
    }
    mVisibleChildren = mChildren;
}

ui::Ref<rdrKivoBase> cKivoPagedGrid::MakeRenderer(const cKivoRow& row, int index, bool onScreen) {
    cRendererArgs args = mSetup.Callbacks;
    args.OnScreen = onScreen;
    auto renderer = makeRenderer(mRdrClass, row, index, std::move(args));
    if (onScreen) {
        renderer->OnScreen(true);
        Add(renderer);
    }
    return renderer;
}

void cKivoPagedGrid::CleanUp() {
    // Letting go of the callbacks and buttons may drop the last reference to this grid, so one is
    // held to the end.
    ui::Ref<ui::Node> hold(this);
    mButtons = {};
    mSetup.Callbacks = {};
    mSetup.PageChangedCB = nullptr;
    mFilterFunction = nullptr;
    mSortFunction = nullptr;
    mVisibleChildren.clear();
    for (auto& renderer : std::exchange(mChildren, {}))
        if (!renderer->IsOnScreen()) renderer->CleanUp();       // the others are still children
    mData = nullptr;
    cKivoComponent::CleanUp();
}

double cKivoPagedGrid::Width() const { return lengthOf(mNumCols, mRdrClass.Width, mSetup.HGap); }
double cKivoPagedGrid::Height() const { return lengthOf(mNumRows, mRdrClass.Height, mSetup.VGap); }

// ---- pages

static std::size_t inRing(int index, int length) { return std::size_t((index % length + length) % length); }

// With 10 items, pages of 4 and index 8, a carousel shows 8, 9, 0 and 1, other grids just 8 and 9.
// The limit of mCurIndex + all keeps a short carousel from showing an item twice, and an empty one
// from dividing by zero in inRing.
cKivoPagedGrid::cRenderers cKivoPagedGrid::Page() const {
    const int all = NumVisibleItems(), end = mSetup.IsCarousel ? mCurIndex + all : all;
    cRenderers page;
    for (int at = mCurIndex; at < std::min(end, mCurIndex + PageSize()); ++at) page.push_back(mVisibleChildren[inRing(at, all)]);
    return page;
}

void cKivoPagedGrid::Redraw() {
    ui::Ref<ui::Node> hold(this);                       // the page's callback may clean this grid up
    const cRenderers page = Page();
    PlacePage(page);
    for (auto& renderer : page) renderer->OnScreen(false);

    // Rounded up, so a start between two pages counts as the later: with pages of 4, index 4 is on
    // page 2 and index 5 on page 3. Ten items make 13 / 4 = 3 pages.
    const int current = int(std::ceil(double(mCurIndex) / PageSize())) + 1;
    const int pages = (NumVisibleItems() + PageSize() - 1) / PageSize();
    if (current != mCurPage || pages != mNumPages) {
        // Stored before the call, so that a Redraw from within the callback does not report the
        // same page again.
        mCurPage = current, mNumPages = pages;
        if (auto pageChangedCB = mSetup.PageChangedCB) pageChangedCB(current, pages);
    }
    cKivoComponent::Redraw();
}

void cKivoPagedGrid::ShowFrom(int index) {
    mCurIndex = index;
    ShowButtons();
    const cRenderers visible = mVisibleChildren;
    // Each visible item is visited once. A carousel starts at the page itself and wraps round;
    // other grids start at 0 to reach the items before the page too.
    const int all = int(visible.size()), first = mSetup.IsCarousel ? index : 0;
    for (int at = first; at < first + all; ++at) {
        auto& renderer = visible[inRing(at, all)];
        const bool wasOnPage = renderer->IsOnScreen();
        if (at < index || at >= index + PageSize()) {
            takeOffScreen(*renderer);
            continue;
        }
        if (!wasOnPage) renderer->OnScreen(!renderer->Initialized());
        if (!wasOnPage || mSetup.StacksInOrder) Add(renderer);
    }
    Redraw();
}

void cKivoPagedGrid::SetCurIndex(int index) {
    // Takes only starts that fill the page: up to 6 for 10 items and pages of 4. With fewer items
    // than a page, no index passes.
    if (index >= 0 && index <= NumVisibleItems() - PageSize()) ShowFrom(index);
}

void cKivoPagedGrid::Step(eStep step) {
    const int index = mSetup.IsCarousel ? AfterInCarousel(step) : After(step);
    if (index != mCurIndex) ShowFrom(index);
}

int cKivoPagedGrid::After(eStep step) const {
    const int ahead = NumVisibleItems() - mCurIndex;
    switch (step) {
        case ONE_BACK: return std::max(mCurIndex - 1, 0);
        case PAGE_BACK: return std::max(mCurIndex - PageSize(), 0);
        case ONE_FORWARD: return IsMoreAhead() ? mCurIndex + 1 : mCurIndex;
        case PAGE_FORWARD: break;
    }
    if (!IsMoreAhead()) return mCurIndex;
    // With 10 items in one row of 4, index 4 has 6 ahead and moves by 6 - 4 = 2, so that 6 to 9
    // show. Two rows of 2 move from 4 to 8 and show two items.
    return mCurIndex + (mNumRows > 1 ? PageSize() : std::min(ahead - mNumCols, mNumCols));      // a single row stays full
}

// The index may be negative, -1 being the last item. With 10 items, a step back from -9 gives 0,
// the same item as -10. With pages of 4, a page back from -8 gives -12 and thus -2, and a page
// forward from 8 gives 12 and thus 2.
int cKivoPagedGrid::AfterInCarousel(eStep step) const {
    const int all = NumVisibleItems();
    int index = mCurIndex;
    switch (step) {
        case ONE_BACK: return --index <= -all ? 0 : index;
        case ONE_FORWARD: return ++index >= all ? 0 : index;
        case PAGE_BACK: index -= PageSize(); return index < -all ? index + all : index;
        case PAGE_FORWARD: index += PageSize(); return index > all ? index - all : index;
    }
    return index;
}

// ---- buttons

void cKivoPagedGrid::SetButton(eStep step, ui::Ref<cKivoImageBase> button, const cKivoOptions& place) {
    button->SetCustomClickCB([this, step](cComponentData&) { Step(step); });
    button->SetAlignmentProperties(place);
    mButtons[step] = AddChildComponent(std::move(button));
}

void cKivoPagedGrid::ShowButtons() {
    for (eStep step : {ONE_BACK, ONE_FORWARD, PAGE_BACK, PAGE_FORWARD}) {
        const bool isBack = step == ONE_BACK || step == PAGE_BACK;
        // Outside a carousel, a button shows only while its step would lead somewhere.
        const bool isOfUse = mSetup.IsCarousel ? NumVisibleItems() >= PageSize() : isBack ? mCurIndex > 0 : IsMoreAhead();
        if (mButtons[step]) mButtons[step]->visible = isOfUse;
    }
}

// ---- filter and order

void cKivoPagedGrid::SetFilterFunction(cKivoFilter filter) {
    mAlreadyFiltered = false;
    mFilterFunction = std::move(filter);
    ApplyFunctions();
}

void cKivoPagedGrid::SetSortFunction(cKivoOrder order) {
    mAlreadySorted = false;
    mSortFunction = std::move(order);
    ApplyFunctions();
}

void cKivoPagedGrid::Filter(bool forceFilter, bool forceSort, int index) {
    // All must go first: ShowFrom only goes through mVisibleChildren and would miss those that the
    // filter now drops.
    for (auto& renderer : cRenderers(mChildren)) takeOffScreen(*renderer);
    if (!mAlreadyFiltered || forceFilter) {
        mVisibleChildren = filtered(mChildren, mFilterFunction);
        // The list was rebuilt in the order of mChildren, so it has to be sorted again.
        mAlreadyFiltered = true, mAlreadySorted = false;
    }
    if (!mAlreadySorted || forceSort) sortRows(mVisibleChildren, mSortFunction);
    mAlreadySorted = true;
    // Held back to the last full page: if 5 items remain with pages of 4, index 6 becomes 1.
    ShowFrom(std::min(index, std::max(0, NumVisibleItems() - PageSize())));
}

// ---- row by row

static cKivoOptions atSide(eKivoHAlign side, const cKivoComponent& button, double above = 0) {
    // A negative margin puts the button outside the grid: one 30 wide gets -33, which leaves a gap
    // of 3. Both sides are set, and the alignment decides which one counts.
    const double outside = -(button.Width() + 3);
    return {.hAlign = side, .left = outside, .right = outside, .vAlign = eKivoVAlign::CENTER, .vCenter = -above};
}

cKivoHGrid::cKivoHGrid(const cRendererClass& rendererClass, cKivoRows data, int rows, int columns, cKivoHGridOptions options)
    : cKivoPagedGrid(rendererClass, std::move(data), rows, columns,
                     {.HGap = options.hGap, .VGap = options.vGap, .Callbacks = relays(options), .PageChangedCB = options.pageChangedCB,
                      .IsCarousel = options.carouselMode, .StacksInOrder = true}) {
    auto make = [&](eStep step, const std::string& imageName, eKivoHAlign side) {
        const bool isSingle = step == ONE_BACK || step == ONE_FORWARD;
        if (imageName.empty() || (isSingle && rows != 1)) return;
        auto button = makeImageButton(imageName, options.buttonScale);
        button->MouseOverSound = options.buttonMouseOverSound;
        // A single-step button stands its own height above the centre, clear of the page button on
        // the same side.
        SetButton(step, button, atSide(side, *button, isSingle ? button->Height() : 0));
    };
    make(ONE_BACK, options.leftOneButtonImageName, eKivoHAlign::LEFT);
    make(ONE_FORWARD, options.rightOneButtonImageName, eKivoHAlign::RIGHT);
    make(PAGE_BACK, options.leftOnePageButtonImageName, eKivoHAlign::LEFT);
    make(PAGE_FORWARD, options.rightOnePageButtonImageName, eKivoHAlign::RIGHT);
    ShowButtons();
    // The first layout waits until here, as the base constructor could not yet call this class's
    // PlacePage.
    cKivoPagedGrid::Redraw();
}

void cKivoHGrid::PlacePage(const cRenderers& page) {
    double x = 0, y = 0;
    for (int placed = 0; auto& renderer : page) {
        renderer->x = x, renderer->y = y;
        x += renderer->Width() + mSetup.HGap;
        // The last renderer of a row decides how far down the next row starts.
        if (++placed % mNumCols == 0) x = 0, y += renderer->Height() + mSetup.VGap;
    }
}

void cKivoHGrid::ApplyFilterAndSortFunctions(bool forceFilter, bool forceSort) { Filter(forceFilter, forceSort, CurIndex()); }

void cKivoHGrid::ScrollLeftOneRow() {
    if (mSetup.IsCarousel) throw cGameError("Carousel not supported here");
    if (CurIndex() > 0) ShowFrom(std::max(CurIndex() - mNumCols, 0));
}

void cKivoHGrid::ScrollRightOneRow() {
    if (mSetup.IsCarousel) throw cGameError("Carousel not supported here");
    if (IsMoreAhead()) ShowFrom(CurIndex() + mNumCols);
}

void cKivoHGrid::AddNewDataToFront(const cKivoRow& row) {
    // The new renderer joins the screen at once, but Filter takes everything off again and brings
    // back only what belongs on the page.
    mChildren.insert(mChildren.begin(), MakeRenderer(row, 0, true));
    mData->insert(mData->begin(), row);
    Filter(true, true, CurIndex());
}

void cKivoHGrid::SetLeftOneButton(ui::Ref<cKivoImageBase> button) { SetButton(ONE_BACK, button, atSide(eKivoHAlign::LEFT, *button)); }
void cKivoHGrid::SetRightOneButton(ui::Ref<cKivoImageBase> button) { SetButton(ONE_FORWARD, button, atSide(eKivoHAlign::RIGHT, *button)); }
void cKivoHGrid::SetLeftOnePageButton(ui::Ref<cKivoImageBase> button) { SetButton(PAGE_BACK, button, atSide(eKivoHAlign::LEFT, *button)); }
void cKivoHGrid::SetRightOnePageButton(ui::Ref<cKivoImageBase> button) { SetButton(PAGE_FORWARD, button, atSide(eKivoHAlign::RIGHT, *button)); }

// ---- column by column

cKivoVGrid::cKivoVGrid(const cRendererClass& rendererClass, cKivoRows data, int rows, int columns, cKivoVGridOptions options)
    : cKivoPagedGrid(rendererClass, std::move(data), rows, columns,
                     {.HGap = options.hGap, .VGap = options.vGap, .Callbacks = relays(options), .PageChangedCB = options.pageChangedCB}),
      mFillFromRight(options.fillFromRight) {
    auto make = [&](eStep step, const std::string& imageName, eKivoVAlign side) {
        if (imageName.empty() || columns != 1) return;
        auto button = makeImageButton(imageName);
        const double outside = -(button->Height() + 5);
        SetButton(step, button, {.bottom = outside, .hAlign = eKivoHAlign::CENTER, .top = outside, .vAlign = side});
    };
    make(ONE_BACK, options.upOneButtonImageName, eKivoVAlign::TOP);
    make(ONE_FORWARD, options.downOneButtonImageName, eKivoVAlign::BOTTOM);
    if (auto& imageName = options.upOnePageButtonImageName; !imageName.empty()) SetUpOnePageButton(makeImageButton(imageName));
    if (auto& imageName = options.downOnePageButtonImageName; !imageName.empty()) SetDownOnePageButton(makeImageButton(imageName));
    ShowButtons();
    cKivoPagedGrid::Redraw();
}

void cKivoVGrid::PlacePage(const cRenderers& page) {
    double x = mFillFromRight ? Width() : 0, y = 0;
    for (int placed = 0; auto& renderer : page) {
        const double wide = renderer->Width();
        // From the right, x is the right edge of the column. In a grid 200 wide with cells of 60
        // and a gap of 10, the first column lies at 140, x becomes 130, and the second lies at 70.
        renderer->x = mFillFromRight ? x - wide : x, renderer->y = y;
        y += renderer->Height() + mSetup.VGap;
        if (++placed % mNumRows == 0) y = 0, x += mFillFromRight ? -wide - mSetup.HGap : wide + mSetup.HGap;
    }
}

// Returns to the first page, whereas cKivoHGrid stays near its current index.
void cKivoVGrid::ApplyFilterAndSortFunctions() { Filter(true, true, 0); }

// The page buttons stand left and right of the grid, as the single-step ones take the places above
// and below.
void cKivoVGrid::SetUpOnePageButton(ui::Ref<cKivoImageBase> button) { SetButton(PAGE_BACK, button, atSide(eKivoHAlign::LEFT, *button)); }
void cKivoVGrid::SetDownOnePageButton(ui::Ref<cKivoImageBase> button) { SetButton(PAGE_FORWARD, button, atSide(eKivoHAlign::RIGHT, *button)); }

#include "cKivoSwapGrid.h"
#include "cGameError.h"
#include "listTools.h"

cKivoSwapGrid::cKivoSwapGrid(const cRendererClass& rendererClass, cKivoRows data, int rows, int columns, cKivoSwapGridOptions options)
    : mRdrClass(rendererClass), mNumRows(rows), mNumCols(columns), mOptions(std::move(options)), mData(std::move(data)) {
    const double width = lengthOf(columns, mRdrClass.Width, mOptions.hGap), height = lengthOf(rows, mRdrClass.Height, mOptions.vGap);
    mRendererContainer = Add(ui::New<cKivoContainer>(width, height));
    if (HasMask()) mRendererContainer->clip = ui::Rect{0, 0, mOptions.maskWidth, mOptions.maskHeight};
    for (int i = 0; i < std::min(PageSize(), int(mData->size())); ++i) AddRenderer(i);

    auto buttons = Add(ui::New<cKivoContainer>(width, height));
    auto pageButton = [&](const std::string& imageName, double scale, eKivoHAlign side, const ui::Ref<cKivoComponent>& owners, int step) {
        auto button = imageName.empty() ? owners : MakePageButton(*buttons, imageName, scale, side);
        if (!button) throw cGameError("A list that turns its pages needs both buttons");
        button->SetIsButton(true);
        button->SetCustomClickCB(Bind([this, step](cComponentData&) { TurnPage(step); }));      // it may outlive the list
        return button;
    };
    mPreviousPageButton = pageButton(mOptions.previousPageButtonImageName, mOptions.previousPageButtonBitmapDataScale, eKivoHAlign::LEFT,
                                     mOptions.previousPageButton, -1);
    mNextPageButton = pageButton(mOptions.nextPageButtonImageName, mOptions.nextPageButtonBitmapDataScale, eKivoHAlign::RIGHT,
                                 mOptions.nextPageButton, 1);
    SetSortFunction(mOptions.sortFunction);
}

void cKivoSwapGrid::AddRenderer(int index) {
    cRendererArgs args = relays(mOptions, mOptions.mouseClickSound, mOptions.mouseOverSound);
    args.OnScreen = true;
    auto renderer = makeRenderer(mRdrClass, (*mData)[std::size_t(index)], index, std::move(args));
    const int place = int(mVisibleRenderers.size());
    renderer->x = place % mNumCols * (std::trunc(mRdrClass.Width) + mOptions.hGap);
    renderer->y = place / mNumCols * (std::trunc(mRdrClass.Height) + mOptions.vGap);
    mVisibleRenderers.push_back(mRendererContainer->Add(renderer));
}

ui::Ref<cKivoComponent> cKivoSwapGrid::MakePageButton(ui::Node& parent, const std::string& imageName, double scale, eKivoHAlign side) {
    auto button = parent.Add(makeImageButton(imageName, scale));
    button->MouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER;
    button->filters = {cKivoConstants::DropShadow()};
    const double outside = -(button->Width() + mOptions.hGap);
    button->SetAlignmentProperties({.hAlign = side, .left = outside, .right = outside, .vAlign = eKivoVAlign::CENTER});
    return button;
}

void cKivoSwapGrid::CleanUp() {
    mOptions = {};
    mVisibleRenderers.clear();
    cKivoComponent::CleanUp();
}

double cKivoSwapGrid::Width() const { return HasMask() ? mOptions.maskWidth : mRendererContainer->Width(); }
double cKivoSwapGrid::Height() const { return HasMask() ? mOptions.maskHeight : mRendererContainer->Height(); }

// ---- pages

int cKivoSwapGrid::TotalPages() const { return (int(mFilteredSortedData.size()) + PageSize() - 1) / PageSize(); }

void cKivoSwapGrid::RefreshCurrentPage() {
    showRows(mVisibleRenderers, mFilteredSortedData, CurrentIndex());
    if (CleanedUp()) return;
    auto allow = [this](cKivoComponent& button, bool isOfUse) {
        if (mOptions.hideDisabledPageButtons) button.visible = isOfUse;
        else button.SetEnabled(isOfUse);
    };
    allow(*mPreviousPageButton, mCurrentPage > 0);
    allow(*mNextPageButton, mCurrentPage < TotalPages() - 1);
}

void cKivoSwapGrid::SetCurrentPage(int page) {
    mCurrentPage = std::clamp(page, 0, std::max(TotalPages() - 1, 0));
    RefreshCurrentPage();
}

void cKivoSwapGrid::TurnPage(int step) {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    SetCurrentPage(mCurrentPage + step);
    if (auto pageClickCB = mOptions.pageClickCB) pageClickCB();
}

// ---- filter and order

void cKivoSwapGrid::SetFilterFunction(cKivoFilter filter) {
    mOptions.filterFunction = std::move(filter);
    mAlreadyFiltered = false;
    ApplyFilterAndSortFunctions();
}

void cKivoSwapGrid::SetSortFunction(cKivoOrder order) {
    mOptions.sortFunction = std::move(order);
    sortRows(*mData, mOptions.sortFunction);
    mAlreadyFiltered = false;
    ApplyFilterAndSortFunctions();
}

void cKivoSwapGrid::ApplyFilterAndSortFunctions(bool forceFilter) {
    if (mAlreadyFiltered && !forceFilter) return;
    mFilteredSortedData = filtered(*mData, mOptions.filterFunction);
    mAlreadyFiltered = true;
    SetCurrentPage(mCurrentPage);
}

void cKivoSwapGrid::AddNewDataToFront(const cKivoRow& row) {
    mData->insert(mData->begin(), row);
    if (int(mVisibleRenderers.size()) < PageSize()) AddRenderer(0);
    SetSortFunction(mOptions.sortFunction);
}

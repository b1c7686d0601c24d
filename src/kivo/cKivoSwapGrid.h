#pragma once
#include "cKivoContainer.h"
#include "rdrKivoBase.h"

struct cKivoSwapGridOptions {
    cKivoFilter filterFunction;
    double hGap = 0;
    bool hideDisabledPageButtons = true;                // else they turn dark
    double maskHeight = 0, maskWidth = 0;               // both above 0: the rows are cut to that
    cKivoCB mouseClickRendererCB;
    int mouseClickSound = cKivoSounds::NONE;            // of the renderers
    cKivoCB mouseOutRendererCB, mouseOverRendererCB;
    int mouseOverSound = cKivoSounds::NONE;
    ui::Ref<cKivoComponent> nextPageButton;             // either this, which its owner places, or the name of a picture
    double nextPageButtonBitmapDataScale = 1;
    std::string nextPageButtonImageName;
    std::function<void()> pageClickCB;
    ui::Ref<cKivoComponent> previousPageButton;
    double previousPageButtonBitmapDataScale = 1;
    std::string previousPageButtonImageName;
    cKivoOrder sortFunction;
    double vGap = 0;
};

// One page of renderers, which show the rows of whatever page is turned to.
class cKivoSwapGrid : public cKivoComponent {
public:
    using cRenderers = std::vector<ui::Ref<rdrKivoBase>>;
    cKivoSwapGrid(const cRendererClass&, cKivoRows data, int rows, int columns, cKivoSwapGridOptions options);
    void CleanUp() override;
    double Width() const override;
    double Height() const override;
    void SetFilterFunction(cKivoFilter);
    void SetSortFunction(cKivoOrder);                   // sorts the owner's own list
    void ApplyFilterAndSortFunctions(bool forceFilter = false);
    void RefreshCurrentPage();
    void SetCurrentPage(int);                           // from 0
    int TotalPages() const;
    int CurrentIndex() const { return mCurrentPage * PageSize(); }              // of the page's first row
    const cRenderers& VisibleRenderers() const { return mVisibleRenderers; }
    const std::vector<cKivoRow>& FilteredAndSortedData() const { return mFilteredSortedData; }
    const cKivoRows& Data() const { return mData; }
    const ui::Ref<cKivoComponent>& PreviousPageButton() const { return mPreviousPageButton; }
    const ui::Ref<cKivoComponent>& NextPageButton() const { return mNextPageButton; }
    void AddNewDataToFront(const cKivoRow&);

private:
    bool HasMask() const { return mOptions.maskWidth > 0 && mOptions.maskHeight > 0; }
    int PageSize() const { return mNumRows * mNumCols; }
    void AddRenderer(int index);                        // shows that row at first
    ui::Ref<cKivoComponent> MakePageButton(ui::Node& parent, const std::string& imageName, double scale, eKivoHAlign side);
    void TurnPage(int step);

    const cRendererClass mRdrClass;
    const int mNumRows, mNumCols;
    cKivoSwapGridOptions mOptions;                      // filter and order are the present ones
    cKivoRows mData;
    std::vector<cKivoRow> mFilteredSortedData;
    bool mAlreadyFiltered = false;
    int mCurrentPage = 0;
    cRenderers mVisibleRenderers;
    ui::Ref<cKivoContainer> mRendererContainer;
    ui::Ref<cKivoComponent> mPreviousPageButton, mNextPageButton;
};

#pragma once
#include "cKivoImage.h"
#include "rdrKivoBase.h"

struct cKivoHGridOptions {
    int buttonMouseOverSound = cKivoSounds::NONE;
    double buttonScale = 1;                             // of the buttons' pictures
    bool carouselMode = false;                          // the end joins the beginning
    double hGap = 0;
    std::string leftOneButtonImageName, leftOnePageButtonImageName;     // none: no such button. Single steps: with one row
    cKivoCB mouseClickRendererCB, mouseOutRendererCB, mouseOverRendererCB;
    std::function<void(int page, int pageCount)> pageChangedCB;
    std::string rightOneButtonImageName, rightOnePageButtonImageName;
    double vGap = 0;
};

struct cKivoVGridOptions {
    std::string downOneButtonImageName, downOnePageButtonImageName;     // none: no such button. Single steps: with one column
    bool fillFromRight = false;
    double hGap = 0;
    cKivoCB mouseClickRendererCB, mouseOutRendererCB, mouseOverRendererCB;
    std::function<void(int page, int pageCount)> pageChangedCB;
    std::string upOneButtonImageName, upOnePageButtonImageName;
    double vGap = 0;
};

// Grids that make all their renderers at once and show them by the page. What both have in common.
class cKivoPagedGrid : public cKivoComponent {
public:
    using cRenderers = std::vector<ui::Ref<rdrKivoBase>>;
    void CleanUp() override;
    void Redraw() override;
    double Width() const override;                      // of a full page
    double Height() const override;

    int CurIndex() const { return mCurIndex; }          // of the first renderer on the page, among the visible ones
    void SetCurIndex(int);                              // ignored where no full page would follow
    int CurrentPage() const { return mCurPage; }        // from 1
    int NumPages() const { return mNumPages; }
    int NumRows() const { return mNumRows; }
    int NumColumns() const { return mNumCols; }
    int NumItems() const { return int(mChildren.size()); }
    int NumVisibleItems() const { return int(mVisibleChildren.size()); }
    const cRenderers& AllChildren() const { return mChildren; }
    const cRenderers& FilteredChildren() const { return mVisibleChildren; }
    void SetFilterFunction(cKivoFilter);
    void SetSortFunction(cKivoOrder);
    void SetHGap(double gap) { mSetup.HGap = gap, Redraw(); }
    void SetVGap(double gap) { mSetup.VGap = gap, Redraw(); }

protected:
    enum eStep { ONE_BACK, ONE_FORWARD, PAGE_BACK, PAGE_FORWARD };      // each may have a button
    using cPageChangedCB = std::function<void(int page, int pageCount)>;
    struct cSetup {
        double HGap, VGap;
        cRendererArgs Callbacks;
        cPageChangedCB PageChangedCB;
        bool IsCarousel = false, StacksInOrder = false;
    };
    cKivoPagedGrid(const cRendererClass&, cKivoRows data, int rows, int columns, cSetup);
    virtual void PlacePage(const cRenderers& page) = 0;
    virtual void ApplyFunctions() = 0;                  // one of them has changed
    void Filter(bool forceFilter, bool forceSort, int index);   // then shows the page from there, or the last full one
    void ShowFrom(int index);
    void Step(eStep);
    bool IsMoreAhead() const { return mCurIndex < NumVisibleItems() - PageSize(); }
    int PageSize() const { return mNumRows * mNumCols; }
    const ui::Ref<cKivoImageBase>& Button(eStep step) const { return mButtons[step]; }
    void SetButton(eStep, ui::Ref<cKivoImageBase>, const cKivoOptions& place);
    void ShowButtons();
    ui::Ref<rdrKivoBase> MakeRenderer(const cKivoRow&, int index, bool onScreen);

    const cRendererClass mRdrClass;
    const int mNumRows, mNumCols;
    cSetup mSetup;
    cKivoRows mData;
    cRenderers mChildren, mVisibleChildren;

private:
    int After(eStep) const;                             // the index then
    int AfterInCarousel(eStep) const;
    cRenderers Page() const;

    cKivoFilter mFilterFunction;
    cKivoOrder mSortFunction;
    bool mAlreadyFiltered = false, mAlreadySorted = false;
    int mCurIndex = 0, mCurPage = 0, mNumPages = 0;
    std::array<ui::Ref<cKivoImageBase>, 4> mButtons;
};

class cKivoHGrid : public cKivoPagedGrid {              // fills its pages row by row
public:
    cKivoHGrid(const cRendererClass&, cKivoRows data, int rows, int columns, cKivoHGridOptions options = {});
    std::string_view ClassName() const override { return "cKivoHGrid"; }
    void ApplyFilterAndSortFunctions(bool forceFilter = false, bool forceSort = false);
    void ScrollLeftOneRow();
    void ScrollRightOneRow();
    void AddNewDataToFront(const cKivoRow&);
    const ui::Ref<cKivoImageBase>& LeftOneButton() const { return Button(ONE_BACK); }
    const ui::Ref<cKivoImageBase>& RightOneButton() const { return Button(ONE_FORWARD); }
    const ui::Ref<cKivoImageBase>& LeftOnePageButton() const { return Button(PAGE_BACK); }
    const ui::Ref<cKivoImageBase>& RightOnePageButton() const { return Button(PAGE_FORWARD); }
    void SetLeftOneButton(ui::Ref<cKivoImageBase>);
    void SetRightOneButton(ui::Ref<cKivoImageBase>);
    void SetLeftOnePageButton(ui::Ref<cKivoImageBase>);
    void SetRightOnePageButton(ui::Ref<cKivoImageBase>);

private:
    void PlacePage(const cRenderers&) override;
    void ApplyFunctions() override { ApplyFilterAndSortFunctions(); }
};

class cKivoVGrid : public cKivoPagedGrid {              // column by column
public:
    cKivoVGrid(const cRendererClass&, cKivoRows data, int rows, int columns, cKivoVGridOptions options = {});
    std::string_view ClassName() const override { return "cKivoVGrid"; }
    void ApplyFilterAndSortFunctions();                 // and back to the first page
    void ScrollUpOne() { Step(ONE_BACK); }
    void ScrollDownOne() { Step(ONE_FORWARD); }
    void ScrollUpOnePage() { Step(PAGE_BACK); }
    void ScrollDownOnePage() { Step(PAGE_FORWARD); }
    const ui::Ref<cKivoImageBase>& UpOneButton() const { return Button(ONE_BACK); }
    const ui::Ref<cKivoImageBase>& DownOneButton() const { return Button(ONE_FORWARD); }
    const ui::Ref<cKivoImageBase>& UpOnePageButton() const { return Button(PAGE_BACK); }
    const ui::Ref<cKivoImageBase>& DownOnePageButton() const { return Button(PAGE_FORWARD); }
    void SetUpOnePageButton(ui::Ref<cKivoImageBase>);
    void SetDownOnePageButton(ui::Ref<cKivoImageBase>);

private:
    void PlacePage(const cRenderers&) override;
    void ApplyFunctions() override { ApplyFilterAndSortFunctions(); }

    const bool mFillFromRight;
};

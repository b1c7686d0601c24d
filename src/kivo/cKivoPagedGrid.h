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

protected:
    cKivoPagedGrid() = default;                         // to be filled out with its private parts
    cKivoRows mData;
    cRenderers mChildren, mVisibleChildren;
    int mNumRows = 1, mNumCols = 1, mCurIndex = 0, mCurPage = 0, mNumPages = 0;
};

class cKivoHGrid : public cKivoPagedGrid {              // fills its pages row by row
public:
    cKivoHGrid(const cRendererClass&, cKivoRows data, int rows, int columns, cKivoHGridOptions options = {});
    std::string_view ClassName() const override { return "cKivoHGrid"; }
    void ApplyFilterAndSortFunctions(bool forceFilter = false, bool forceSort = false);
    void ScrollLeftOneRow();
    void ScrollRightOneRow();
    void AddNewDataToFront(const cKivoRow&);
    const ui::Ref<cKivoImageBase>& LeftOneButton() const;
    const ui::Ref<cKivoImageBase>& RightOneButton() const;
    const ui::Ref<cKivoImageBase>& LeftOnePageButton() const;
    const ui::Ref<cKivoImageBase>& RightOnePageButton() const;
    void SetLeftOneButton(ui::Ref<cKivoImageBase>);
    void SetRightOneButton(ui::Ref<cKivoImageBase>);
    void SetLeftOnePageButton(ui::Ref<cKivoImageBase>);
    void SetRightOnePageButton(ui::Ref<cKivoImageBase>);
};

class cKivoVGrid : public cKivoPagedGrid {              // column by column
public:
    cKivoVGrid(const cRendererClass&, cKivoRows data, int rows, int columns, cKivoVGridOptions options = {});
    std::string_view ClassName() const override { return "cKivoVGrid"; }
    void ApplyFilterAndSortFunctions();
    void ScrollUpOne();
    void ScrollDownOne();
    void ScrollUpOnePage();
    void ScrollDownOnePage();
    const ui::Ref<cKivoImageBase>& UpOneButton() const;
    const ui::Ref<cKivoImageBase>& DownOneButton() const;
    const ui::Ref<cKivoImageBase>& UpOnePageButton() const;
    const ui::Ref<cKivoImageBase>& DownOnePageButton() const;
    void SetUpOnePageButton(ui::Ref<cKivoImageBase>);
    void SetDownOnePageButton(ui::Ref<cKivoImageBase>);
};

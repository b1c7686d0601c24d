#pragma once
#include "cKivoImage.h"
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
    int CurrentIndex() const;                           // of the page's first row
    const cRenderers& VisibleRenderers() const;
    const std::vector<cKivoRow>& FilteredAndSortedData() const;
    const cKivoRows& Data() const;
    const ui::Ref<cKivoComponent>& PreviousPageButton() const;
    const ui::Ref<cKivoComponent>& NextPageButton() const;
    void AddNewDataToFront(const cKivoRow&);
};

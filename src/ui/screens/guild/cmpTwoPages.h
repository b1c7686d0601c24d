#pragma once
#include "guildColumns.h"

// Two pages on one board, under a strip of two tabs. Each page is a board of its own for a `cPanel`.
class cmpTwoPages : public cKivoContainer {
public:
    // The tabs bear the names of their texts. `chosenCB` hears of each change, so that its owner can open the next board like this one.
    explicit cmpTwoPages(std::array<const char*, 2> tabTexts, int chosen = 0, std::function<void(int page)> chosenCB = nullptr);
    std::string_view ClassName() const override { return "cmpTwoPages"; }
    const ui::Ref<cKivoContainer>& Page(int page) const { return mPages[std::size_t(page)]; }
    int Chosen() const { return mChosen; }
    void LockTabs();                                    // only the chosen page can be seen

private:
    void CreateTab(int tab, const char* text);
    void Choose(int page);
    std::vector<ui::Filter> Look(int tab, bool isUnderPointer = false) const;

    int mChosen;
    const std::function<void(int)> mChosenCB;
    std::array<ui::Ref<cKivoContainer>, 2> mPages, mTabs;
    std::array<ui::Ref<cKivoImage>, 2> mCloths;
    ui::Ref<cKivoContainer> mStrip;
};

#pragma once
#include "frame/cmpPopup.h"

// Explains in one picture how a stone and essences become a card.
class cmpCraftingHelpPopup : public cmpPopup {
public:
    explicit cmpCraftingHelpPopup(std::function<void()> closedCB = nullptr);
    std::string_view ClassName() const override { return "cmpCraftingHelpPopup"; }

private:
    void Explain(const std::string& ingredient, double x, double width);
    void Close();
    const ui::Ref<cKivoImage> mPanel;
    const std::function<void()> mClosedCB;
};

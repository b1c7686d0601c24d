#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"
#include "smartfox/guild/cGuild.h"

class rdrGuildMemberSelector;

struct rGuildMemberSelectorData : rKivoBase {
    rGuildMemberSelectorData(cGuildPlayerSlot playerSlot, std::function<void(rdrGuildMemberSelector&)> selectedCB, bool isSelected)
        : PlayerSlot(std::move(playerSlot)), SelectedCB(std::move(selectedCB)), IsSelected(isSelected) {}
    cGuildPlayerSlot PlayerSlot;
    std::function<void(rdrGuildMemberSelector&)> SelectedCB;
    bool IsSelected;
};

// A member, or somebody who is invited.
class rdrGuildMemberSelector : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 256, RDR_HEIGHT = 44;
    explicit rdrGuildMemberSelector(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrGuildMemberSelector"; }
    double Width() const override { return Scale(RDR_WIDTH); }
    double Height() const override { return Scale(RDR_HEIGHT); }
    void UpdateData(const cKivoRow&) override;
    const cGuildPlayerSlot& Slot() const { return mRow->PlayerSlot; }
    void SetSelected(bool);

private:
    void Update();
    cQuorvansKivoFactory mUiFactory{*this};
    std::shared_ptr<rGuildMemberSelectorData> mRow;
    ui::Ref<cKivoImage> mBackground, mRank;
    ui::Ref<cKivoLabel> mName;
};

#pragma once
#include "frame/cmpPopup.h"

struct cGuildEndOfSeasonData;

// How the player's guild has done in the season that has just ended.
class cmpEndOfSeasonPopup : public cmpPopup {
public:
    explicit cmpEndOfSeasonPopup(const cGuildEndOfSeasonData& season);
    std::string_view ClassName() const override { return "cmpEndOfSeasonPopup"; }

private:
    ui::Ref<cKivoComponent> CreateGemsLine(int gems);
    void Close();
    const ui::Ref<cKivoImage> mFrame;
};

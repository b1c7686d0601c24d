#pragma once
#include "cPackDef.h"
#include "frame/cmpPopup.h"

// What may be in a pack: its set, the chances by rarity, and every card of the set.
class cmpPackDetailsPopup : public cmpPopup {
public:
    explicit cmpPackDetailsPopup(const cPackDef& pack);
    std::string_view ClassName() const override { return "cmpPackDetailsPopup"; }

private:
    ui::Ref<cKivoVGroup> CreateContent(const cPackDef& pack);
    ui::Ref<cKivoHGroup> CreateChances(const cPackDef& pack);
    void Close();

    ui::Ref<cKivoImage> mPanel;
};

// The lines that say which rarities a pack holds for certain, and which with luck.
std::vector<std::string> chanceLines(const cPackDef& pack);

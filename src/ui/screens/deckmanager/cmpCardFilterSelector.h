/*
 * Holds the choices of a card filter in groups of check boxes, with one toggle over the options of
 * each group. The state of a group sits together in one element of mGroups: its boxes, its toggle
 * and the list of values chosen. GetFilter hands out that list, whereas the two AreAll queries are
 * about whole selections, and the one for a group asks its toggle.
 */
#pragma once
#include "cCardDef.h"
#include "frame/cQuorvansKivoFactory.h"

// Where the player says which cards he looks for. A group without a choice leaves out nothing.
class cmpCardFilterSelector : public cKivoContainer {
public:
    // The names index mGroups, and GROUPS is its size, so it has to stay last and is no group
    // itself.
    enum eGroup : std::size_t { FILTER_CARD_TYPE, FILTER_MANA_COST, FILTER_RARITY, FILTER_QUORVAN, FILTER_SET, FILTER_ABILITY, GROUPS };

    cmpCardFilterSelector();
    std::string_view ClassName() const override { return "cmpCardFilterSelector"; }
    void CleanUp() override;
    bool Matches(const cCardDef&) const;
    // A reference into this object: it shows later changes of the choice and must not outlive the
    // selector.
    const std::vector<std::string>& GetFilter(eGroup group) const { return mGroups[group].Chosen; }
    bool AreAllFiltersSelected() const;
    bool AreAllFiltersSelectedInGroup(eGroup group) const { return mGroups[group].Toggle->Selected(); }
    void ClearAll();

private:
    struct cOption {
        std::string Text, Value, Icon, Tooltip;
        ui::Ref<cKivoCheckBox> Box;
        ui::Ref<cKivoLabel> Label;
    };
    struct cGroup {
        ui::Ref<cKivoCheckBox> Toggle;                  // of all its options
        std::vector<cOption> Options;
        std::vector<std::string> Chosen;
    };
    static std::vector<cOption> OptionsOf(eGroup group);
    static std::vector<cOption> AbilityOptions();
    void AddGroup(eGroup group, const char* titleKey, ui::Point at);
    ui::Ref<cKivoCheckBox> AddBox(ui::Point at, ui::Ref<cKivoComponent> label, std::function<void()> changed, const std::string& tooltip = "");
    void Changed(cGroup& group, bool byToggle);
    bool HasChosen(eGroup group, std::string_view value) const;

    cQuorvansKivoFactory mUiFactory{*this};
    std::array<cGroup, GROUPS> mGroups;
    bool mIsFollowing = false;                          // boxes change because others have
};

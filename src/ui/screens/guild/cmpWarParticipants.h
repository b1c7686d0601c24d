#pragma once
#include "cmpTwoPages.h"
#include "rdrWarParticipant.h"

class cmpCheckBox;

// How the player looks at the fighters: his choice outlives the panel, which is made anew with every result.
struct cParticipantsView {
    bool ShowAttempts = true, ShowEnemy = true;
    int Page = 0;                                       // 1: defences
    std::array<double, 2> Scrolled{};                   // of each list, by its thumb
};

// Who has fought in a war, once by attacks and once by defences, and what it has brought the player.
class cmpWarParticipants : public cKivoContainer {
public:
    cmpWarParticipants(const cWarParticipants& participants, cParticipantsView& view);
    std::string_view ClassName() const override { return "cmpWarParticipants"; }

private:
    void CreateParticipantsTabContent(int page, const char* heading, const cWarParticipants& participants);
    void CreateList(guild::cPanel& panel, int page, const cWarParticipants& participants);
    void CreateWarLoot(guild::cPanel& panel, const cWarParticipants& participants);
    void ShowAttempts(int page, bool show);
    void ShowEnemy(int page, bool show);

    cParticipantsView& mView;
    ui::Ref<cmpTwoPages> mPages;
    std::array<ui::Ref<cKivoSmoothGrid>, 2> mLists;
};

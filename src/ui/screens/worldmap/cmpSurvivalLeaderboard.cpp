#include "cmpSurvivalLeaderboard.h"
#include "frame/shortcuts.h"
#include "popups/playerProfile.h"
#include "rdrSurvivalLeaderboardData.h"

using Look = cQuorvansUiConstants;

cmpSurvivalLeaderboard::cmpSurvivalLeaderboard(const cWorldMap& map, const cWorldMapNode& node) : mMapDef(map), mNodeDef(node) {
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    CreateTabs();
    mUiFactory.CreateImage(0, 0, "leaderboard_frame");
    Ask(ALL);
}

void cmpSurvivalLeaderboard::CreateTabs() {
    mTabs = mUiFactory.CreateHTabGroup(Scale(20), -Scale(31), -Scale(1), [this](int tab, int) { ShowTab(tab); });
    const auto add = [this](const char* name, const char* textKey) {
        auto tab = mUiFactory.CreateImageButton(0, 0, "chat_tab", {.isToggle = true}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .name = name});
        auto text = tab->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleWhiteKelmScot, Scale(18), {.text = L(textKey)},
            {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
        cQuorvansKivoFactory::FitLabel(*text, tab->Width() - Scale(10));
        mTabs->AddButton(tab);
    };
    add("tab_all", "survival_popup_leaderboard_all");
    add("tab_friends", "survival_popup_leaderboard_friends");
}

void cmpSurvivalLeaderboard::ShowTab(int tab) {
    ShowLeaderboard({});
    if (const auto known = mKnown.find(tab); known != mKnown.end()) ShowLeaderboard(known->second);
    else Ask(tab);
}

void cmpSurvivalLeaderboard::Ask(int tab) {
    std::vector<int> friends;
    for (const auto& [id, info] : cZoneCampaignClient::Friends()) friends.push_back(id);
    const auto question = tab == ALL ? campaign().SendGetSurvivalNodeOverallLeaderboard(mMapDef.DefId, mNodeDef.DefId)
                                     : campaign().SendGetSurvivalNodeFriendLeaderboard(mMapDef.DefId, mNodeDef.DefId, friends);
    question.Then(Bind([this, tab](const cZoneCampaignClient::cLeaderboard& entries) {
        mKnown[tab] = entries;
        if (mTabs->ActiveIndex() == tab) ShowLeaderboard(entries);      // the player may have gone to the other list
    }));
}

void cmpSurvivalLeaderboard::ShowLeaderboard(const cZoneCampaignClient::cLeaderboard& entries) {
    constexpr int ROWS = 10;
    discard(mGrid);
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (const auto& entry : entries) rows->push_back(std::make_shared<rSurvivalLeaderboardData>(entry));
    mGrid = mUiFactory.CreateSmoothGrid(Scale(10), Scale(25), ROWS, 1, RendererClass<rdrSurvivalLeaderboardData>(), rows,
        {.mouseClickRendererCB = [](cComponentData& data) {
             const int player = data.As<rSurvivalLeaderboardData>()->LeaderboardData.PlayerId;
             popups().CloseGenericKivoComponentPopup();
             showPlayerProfile(player);
         },
         .useScrollBar = true, .vGap = Scale(5)});
    mGrid->SetSortFunction([](const rKivoBase& a, const rKivoBase& b) {
        const auto rankOf = [](const rKivoBase& row) {
            const auto& entry = static_cast<const rSurvivalLeaderboardData&>(row).LeaderboardData;
            return std::pair(-entry.Score, -entry.PlayerId);
        };
        return rankOf(a) < rankOf(b) ? -1 : rankOf(a) > rankOf(b);
    });
}

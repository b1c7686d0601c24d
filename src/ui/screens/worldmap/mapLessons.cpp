// What a lesson asks of the map.
#include "cBattleData.h"
#include "cDefDataMgr.h"
#include "cMobDef.h"
#include "cPlayerDataMgr.h"
#include "frame/cArrowMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "sceneWorldMap.h"
#include "screens/battle/scenedataBattle.h"
#include "smartfox/clients/cZonePlayerClient.h"

static constexpr int FIRST_NODE = 1;
static constexpr double FROM_LEFT = 180, FROM_BELOW = 90;

void sceneWorldMap::PerformTutorialSequence(const std::string& name, const cJson& parameters) {
    cmpHeader& header = *cGlobals::Header;
    const bool isFirst = has(parameters, "TutorialBattleId") && asInt(member(parameters, "TutorialBattleId")) == 0;
    const auto showStart = [&](bool isShown) {
        if (cmpWorldMapNode* first = isFirst && mWorldMap.DefId == 0 ? WidgetOf(FIRST_NODE) : nullptr) first->SetShowStartHereBanner(isShown);
    };
    if (name == "ClickEditDeck") return;                // the learner does it elsewhere
    if (name == "EndTutorial") return EndLesson(parameters);
    if (name == "ShowBattle") {
        header.SetTutorialMode(cmpHeader::MODE_TUTORIAL_DEFAULT);
        mFooter->visible = false;
        return OpenLessonBattle(parameters);
    }
    if (name == "ShowMap") {
        mFooter->visible = false;
        showStart(false);
        if (asFlag(member(parameters, "ShowPopups"))) popups().ShowNextPopup();
    } else if (name == "SelectBattle") {
        mFooter->visible = false;
        showStart(true);
        if (asInt(member(parameters, "TutorialBattleId")) == 1) header.SetTutorialMode(cmpHeader::MODE_DISABLED);
        const int node = asInt(member(parameters, "EnableNodeDefId"));
        OpenOnlyNode(node);
        if (const cmpWorldMapNode* widget = WidgetOf(node)) PointAt(*widget, {0, widget->Height() / 2}, FROM_LEFT);
    } else if (name == "SelectStore") {
        constexpr int NONE = -1;
        header.SetTutorialMode(cmpHeader::MODE_GO_TO_STORE);
        mFooter->visible = false;
        OpenOnlyNode(NONE);
        if (const ui::Node* shop = header.Find("60x92_shop")) PointAt(*shop, {shop->Width() / 2, shop->Height()}, FROM_BELOW);
    } else {
        throw cGameError("Unknown tutorial sequence on sceneCampaign: " + name);
    }
}

void sceneWorldMap::OpenOnlyNode(int nodeDefId) {
    for (const auto& [id, widget] : mNodes) {
        const bool isOpen = id == nodeDefId;
        widget->SetEnabled(isOpen);
        if (!recordOf(mWorldMap, widget->NodeDef()).Unlocked) widget->colour = {};          // dark enough
        widget->pointer = widget->pointerChildren = isOpen;
    }
}

void sceneWorldMap::PointAt(const ui::Node& node, ui::Point at, double degrees) {
    mArrow = timer().Every(this, 0, [this, &node, at, degrees] {
        if (popups().IsShowingPopup()) return;
        cGlobals::ArrowMgr->PointAt(node, at, degrees);
        mArrow.Cancel();
    });
}

// The server hears nothing of such a battle.
void sceneWorldMap::OpenLessonBattle(const cJson& parameters) {
    constexpr int NO_SERVER = -1;
    const auto number = [&](const char* key) { return asInt(member(parameters, key)); };
    cDeckDef mine = *player().GetCampaignDeck();
    if (has(parameters, "PlayerHeroOverride")) mine.HeroId = number("PlayerHeroOverride");
    const cMobDef& mob = *game().GetMobDef(number("MobDefId"));
    cDeckDef theirs("Tutorial_Opponent_" + std::to_string(mob.DefId));
    theirs.HeroId = mob.HeroId;
    theirs.Deck = mob.Cards;

    const bool isOnMap = has(parameters, "MapDefId"), isLesson = cTutorialSequenceMgr::IsRunning();
    auto data = std::make_shared<cWorldMapBattleData>(std::move(mine), std::move(theirs), isOnMap ? &mWorldMap : nullptr,
                                                      isOnMap ? mWorldMap.GetNode(number("NodeDefId")) : nullptr, &mob, NO_SERVER);
    data->OverrideStartingTeam = eTeam(number("StartingTeam"));
    if (isLesson) {
        data->TutorialAIActions = std::make_shared<const cJson>(member(parameters, "AiScript"));
        data->TutorialPlayerDeck = asInts(member(parameters, "PlayerDeck"));
        std::vector<bool>& abilities = data->TutorialPlayerAbilitiesEnabled.emplace();
        for (const cJson& isEnabled : member(parameters, "PlayerAbilitiesEnabled")) abilities.push_back(asFlag(isEnabled));
        const auto override = [&](const char* key, int& value) { if (has(parameters, key)) value = number(key); };
        override("PlayerHealthOverride", data->PlayerHealthOverride);
        override("PlayerManaOverride", data->PlayerManaOverride);
        override("MobHealthOverride", data->MobHealthOverride);
        override("MobManaOverride", data->MobManaOverride);
    }
    startBattle(std::move(data), isLesson);
}

void sceneWorldMap::EndLesson(const cJson& parameters) {
    const int lesson = asInt(member(parameters, "AdvancedTutorialDefId"));
    const auto& completed = player().AdvancedTutorialsCompleted;
    if (has(parameters, "AdvancedTutorialDefId") && completed && std::ranges::count(*completed, lesson) == 0) {
        const auto showButton = Bind([footer = mFooter] { footer->SetAdvancedTutorialsVisible(true); });
        server().ZonePlayerClient.SendAdvancedTutorialComplete(lesson).Then([lesson, showButton] {
            player().AdvancedTutorialsCompleted->push_back(lesson);
            showButton();
        });
    } else {
        mFooter->SetAdvancedTutorialsVisible(true);
    }
    cGlobals::Header->SetTutorialMode(cmpHeader::MODE_DEFAULT);
    mView->AdjustMapScrollToScreen(true);
}

#include "tournamentParts.h"
#include "cDefDataMgr.h"
#include "cPackDef.h"
#include "frame/cBoxLabel.h"
#include "frame/cSceneMgr.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "scenedataTournamentLobby.h"
#include "screens/deckmanager/scenedataDeckManager.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cTournamentClient.h"

using Look = cQuorvansUiConstants;

cKivoLabelStyleDef inColour(cKivoLabelStyleDef style, std::uint32_t colour) {
    style.Color = colour;
    return style;
}

ui::Ref<cKivoImage> createSetIcon(cQuorvansKivoFactory& factory, int set, double size) {
    constexpr double PICTURE = 40;
    const auto& names = cDefDataMgr::SetIconColouredImageNames();
    const auto name = names.find(set);
    return factory.CreateImage(0, 0, name == names.end() ? "" : name->second, {.bitmapDataScale = size / PICTURE}, {.filters = {{Look::DropShadow}}});
}

std::vector<std::pair<int, int>> countPacksBySet(const cTournamentDef& definition) {
    std::vector<std::pair<int, int>> counts;
    if (!definition.PackRules) return counts;
    for (const int pack : definition.PackRules->PackDefIds) {
        const int set = game().GetPackDef(pack).ExpansionId;
        const auto known = std::ranges::find(counts, set, &std::pair<int, int>::first);
        if (known == counts.end()) counts.emplace_back(set, 1);
        else ++known->second;
    }
    return counts;
}

void addEntryFee(cQuorvansKivoFactory& factory, cKivoImage& button, const cTournamentScheduleData& schedule) {
    constexpr double SIZE = 40;
    const bool isInCoins = schedule.EntryCostCredits == -1;
    button.AddChildComponent(factory.CreateImage(Scale(14), Scale(10), isInCoins ? "store_coin" : "tournament_credit"))->Resize(Scale(SIZE), Scale(SIZE));
    addText(button, {Scale(54), Scale(1), Scale(84), Scale(56)}, Look::LabelStyleHeaderKelmScot, Scale(32),
            {.text = std::to_string(isInCoins ? schedule.EntryCostCoins : schedule.EntryCostCredits)});
}

ui::Ref<cKivoComponent> centreIn(ui::Rect box, std::vector<ui::Ref<cKivoComponent>> pieces, double gap) {
    for (const auto& piece : pieces) piece->SetVerticalAlignment(eKivoVAlign::CENTER);
    auto row = ui::New<cKivoHGroup>(std::move(pieces), gap);
    row->scaleX = row->scaleY = std::min(1., box.w / row->Width());
    row->x = box.x + (box.w - row->Width() * row->scaleX) / 2;
    row->y = box.y + (box.h - row->Height() * row->scaleY) / 2;
    return row;
}

cKivoOptions buttonOptions(const char* name) {
    return {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = name};
}

cTournamentPrepClient& room() { return server().TournamentPrepClient; }

void showTournamentLobby() {
    cGlobals::Header->SetTournamentMode(true);
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_TOURNAMENT_LOBBY, std::make_shared<scenedataTournamentLobby>(server().TournamentClient.Tournament));
}

void editTournamentDeck() {
    const cTournament& tournament = server().TournamentClient.Tournament;
    if (!tournament.TournamentDeck) return;             // it comes with the room
    cSceneMgr::GetInstance().ShowScene(SCENE_TYPE_DECK_MANAGER, scenedataDeckManager::CreateTournamentDeckmanager(
        std::make_shared<cDeckDef>(*tournament.TournamentDeck), tournament.TournamentDefId, tournament.TournamentCardPool));
}

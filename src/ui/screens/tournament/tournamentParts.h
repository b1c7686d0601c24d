// What several screens say of a tournament in the same way.
#pragma once
#include "cTournamentDef.h"
#include "frame/cQuorvansKivoFactory.h"

class cTournamentPrepClient;
struct cTournamentScheduleData;

inline constexpr std::uint32_t TOURNAMENT_CYAN = 0x7FE9F5;
cKivoLabelStyleDef inColour(cKivoLabelStyleDef style, std::uint32_t colour);

ui::Ref<cKivoImage> createSetIcon(cQuorvansKivoFactory&, int set, double size);
std::vector<std::pair<int, int>> countPacksBySet(const cTournamentDef& definition);     // sets in the order of the packs
void addEntryFee(cQuorvansKivoFactory&, cKivoImage& button, const cTournamentScheduleData& schedule);
ui::Ref<cKivoComponent> centreIn(ui::Rect box, std::vector<ui::Ref<cKivoComponent>> pieces, double gap);     // side by side; smaller if they must
cKivoOptions buttonOptions(const char* name);
cTournamentPrepClient& room();                          // in which tournaments are told of, and joined

// Of the player's own tournament. The current scene is gone then.
void showTournamentLobby();
void editTournamentDeck();                              // the one with which he takes part

#include "rdrTournamentLeaderboardEntry.h"
#include "cDefDataMgr.h"
#include "cPlayerIconDef.h"
#include "cResourceMgr.h"
#include "frame/shortcuts.h"
#include "popups/playerProfile.h"
#include "tournamentLists.h"

using Look = cQuorvansUiConstants;

static constexpr double NAME_SIZE = 21, ICON_SCALE = .35;

rdrTournamentLeaderboardEntry::rdrTournamentLeaderboardEntry(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double FRAME = 48, CROSS = 40;
    constexpr std::uint32_t INK = 0x5A3A26;
    cQuorvansKivoFactory factory(*this);
    factory.CreateContainer(0, 0, Width(), Height());
    const cKivoOptions deaf{.mouseChildren = false, .mouseEnabled = false};
    const auto image = [&](double x, double y, const char* picture, double size) {
        auto made = factory.CreateImage(Scale(x), Scale(y), picture, {}, deaf);
        made->scaleX = made->scaleY = Scale(size) / made->Width();
        return made;
    };
    const auto text = [&](ui::Rect box, const cKivoLabelStyleDef& style, double size, eKivoHAlign side = eKivoHAlign::LEFT) {
        return factory.AddComponent(Scale(box.x), Scale(box.y), ui::New<cBoxLabel>(box, style, size, cBoxLabelOptions{.hAlign = side}));
    };
    mBackground = factory.CreateImage(0, 0, "tournament_standing", {}, deaf);
    mRank = text({5, 0, 36, RDR_HEIGHT}, Look::LabelStyleBodyKelmScot, 27, eKivoHAlign::CENTER);
    mIcon = factory.CreateImageButton(Scale(47), Scale(5), "light_1", {.bitmapDataScale = ICON_SCALE, .clickCB = [this](cComponentData&) {
        if (mPlayer) showPlayerProfile(mPlayer->TournamentPlayerData.PlayerInfo.PlayerId);
    }}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "icon"});
    image(44, 2, "player_frame_tie", FRAME);
    mLeft = image(48, 6, "options_x", CROSS);
    mName = text({99, 2, 224, 28}, Look::LabelStyleBodyKelmScot, NAME_SIZE);
    image(99, 29, "war_icon", 18)->filters = {Look::GetSolidColorMatrixFilter(INK)};
    mRating = text({120, 26, 48, 24}, Look::LabelStyleBodyKomika, 18);
    image(183, 27, "icon_tournament_points", 21)->filters = {Look::GetSolidColorMatrixFilter(INK)};
    mPoints = text({207, 26, 40, 24}, Look::LabelStyleBodyKomika, 18);
    Update();
}

void rdrTournamentLeaderboardEntry::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    Update();
}

void rdrTournamentLeaderboardEntry::Update() {
    constexpr double RANK_SIZE = 27, LEADER_SIZE = 34;
    constexpr std::uint32_t OWN = 0x00CCF7, BAND = 0xDFD9CC, GONE = 0xFF0000;
    mPlayer = std::dynamic_pointer_cast<rTournamentLeaderboardEntryData>(Data());
    visible = bool(mPlayer);
    if (!mPlayer) return;
    const cTournamentPlayerData& player = mPlayer->TournamentPlayerData;
    if (const cPlayerIconDef* icon = game().GetPlayerIconDef(player.PlayerInfo.ProfilePicId))
        mIcon->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAssetScaled(icon->ImageName, ICON_SCALE, ICON_SCALE));
    const bool isOwn = player.PlayerInfo.PlayerId == cGlobals::AuthPlayerId, isLeader = player.Rank == 1 && !isOwn;
    const cKivoLabelStyleDef& style = isOwn ? Look::LabelStyleHeaderKelmScot : Look::LabelStyleBodyKelmScot;
    mRank->SetLook(isLeader ? Look::LabelStyleGoldKelmScot : style, isLeader ? LEADER_SIZE : RANK_SIZE);
    mName->SetLook(player.LeftTournament ? Look::LabelStyleBodyKelmScot : style, NAME_SIZE);
    if (player.LeftTournament) mName->Label().SetColour(GONE);
    mRank->SetText(player.Rank > 0 ? std::to_string(player.Rank) : "–");
    mName->SetText(player.PlayerInfo.PlayerName);
    mRating->SetText(std::to_string(player.Rating));
    mPoints->SetText(std::to_string(player.MatchWins));
    mLeft->visible = player.LeftTournament;
    tintPaper(*mBackground, isOwn ? OWN : mPlayer->GridIndex % 2 ? BAND : Look::COLOR_WHITE);
}

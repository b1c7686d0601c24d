#include "rdrTournamentPlayer.h"
#include "frame/cBoxLabel.h"
#include "frame/shortcuts.h"
#include "popups/cmpShowDeckPopup.h"
#include "popups/playerProfile.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cTournamentPrepClient.h"
#include "tournamentLists.h"

using Look = cQuorvansUiConstants;

rdrTournamentPlayer::rdrTournamentPlayer(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    constexpr double WIDTH = .95, HEIGHT = .7, BUTTON = .8;
    mUiFactory.CreateContainer(0, 0, Width(), Height());
    mScroll = mUiFactory.AddComponent(0, 0, ui::New<cmpScroll>());
    mScroll->scaleX = WIDTH, mScroll->scaleY = HEIGHT;
    mScroll->SetIsButton(true);
    mScroll->MouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK;
    mScroll->SetCustomClickCB([this](cComponentData&) { showPlayerProfile(mPlayer->PlayerInfo.PlayerServerInfo.PlayerId); });
    mViewDeckButton = mUiFactory.CreateQuorvansButton(Scale(410), Scale(7), "60x60_decks", [this](cComponentData&) { ViewDeckClickedCB(); }, "", {.bitmapDataScale = BUTTON},
        {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "view_deck"});
    UpdateData(Data());
}

void rdrTournamentPlayer::UpdateData(const cKivoRow& row) {
    rdrKivoBase::UpdateData(row);
    mPlayer = std::dynamic_pointer_cast<rTournamentPlayerData>(row);
    visible = bool(mPlayer);
    if (!visible) return;
    constexpr std::uint32_t OWN = 0x00CCF7;
    const bool isOwn = mPlayer->PlayerInfo.PlayerServerInfo.PlayerId == cGlobals::AuthPlayerId;
    mScroll->ShowOther(mPlayer->PlayerInfo.Rank == 1);
    tintPaper(*mScroll, isOwn ? OWN : Look::COLOR_WHITE);
    mViewDeckButton->visible = mPlayer->ShowViewDeck;
    ShowTexts();
}

void rdrTournamentPlayer::ShowTexts() {
    const auto& [player, rank] = mPlayer->PlayerInfo;
    const bool isWinner = mPlayer->ShowViewDeck && rank == 1, isOwn = player.PlayerId == cGlobals::AuthPlayerId;
    discard(mTexts);
    mTexts = AddChildComponent(ui::New<cKivoContainer>(Width(), Height()));
    mTexts->pointer = mTexts->pointerChildren = false;
    if (mPlayer->ShowViewDeck)
        addText(*mTexts, {Scale(18), 0, Scale(42), Scale(62)}, isWinner ? Look::LabelStyleGoldKelmScot : Look::LabelStyleHeaderKelmScot, Scale(30), {.text = std::to_string(rank)});
    const double x = mPlayer->ShowViewDeck ? 65 : 30;
    addText(*mTexts, {Scale(x), 0, Scale(400 - x), Scale(62)}, isWinner ? Look::LabelStyleGoldKelmScot : isOwn ? Look::LabelStyleHeaderKelmScot : Look::LabelStyleBodyKelmScot,
            Scale(25), {.hAlign = eKivoHAlign::LEFT, .text = player.PlayerName});
}

void rdrTournamentPlayer::ViewDeckClickedCB() {
    if (mPlayer->PlayerDeck) return ShowDeck(*mPlayer);
    server().TournamentPrepClient.SendGetRecentTournamentPlayerDeck(mPlayer->TournamentId, mPlayer->PlayerInfo.PlayerServerInfo.PlayerId).Then(
        Bind([player = mPlayer](const cRecentTournamentPlayerDeck& deck) {
            player->PlayerDeck = deck;
            ShowDeck(*player);
        }));
}

void rdrTournamentPlayer::ShowDeck(const rTournamentPlayerData& player) {
    const cRecentTournamentPlayerDeck& played = *player.PlayerDeck;
    cDeckDef deck(played.DeckName);
    deck.HeroId = played.HeroDefId;
    deck.Deck = played.Deck;
    deck.Sideboard = played.Sideboard;
    popups().ShowGenericKivoComponentPopup(ui::New<cmpShowDeckPopup>(player.PlayerInfo.PlayerServerInfo, std::move(deck), true, player.TournamentDefId));
}

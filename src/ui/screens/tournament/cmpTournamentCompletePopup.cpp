#include "cmpTournamentCompletePopup.h"
#include "cDefDataMgr.h"
#include "cPackDef.h"
#include "cUtils.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cTournamentClient.h"

using Look = cQuorvansUiConstants;

static void write(cQuorvansKivoFactory& factory, ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text,
                  std::optional<std::uint32_t> colour = {}) {
    factory.CreateLabelIn({Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size), {.fontColor = colour, .text = text, .textAlign = ui::TextStyle::Centre});
}

cmpTournamentCompletePopup::cmpTournamentCompletePopup(cTournamentCompletePopupData data) : mData(std::move(data)) {
    constexpr std::uint32_t PALE_YELLOW = 0xFFFCDA;
    CanCleanupOnDisconnect = false;
    mFrame = mUiFactory.CreateImage(0, mMainContainer->Height(), "frame_campaigncomplete", {}, {.hAlign = eKivoHAlign::CENTER});
    cQuorvansKivoFactory factory(*mFrame);
    factory.CreateContainer(0, 0, mFrame->Width(), mFrame->Height());
    write(factory, {110, 28, 331, 54}, Look::LabelStyleHeaderKelmScot, 30, L("popup_tournament_complete_title"), PALE_YELLOW);
    write(factory, {60, 104, 431, 34}, Look::LabelStyleBodyKomika, 25, L("popup_tournament_complete_you_finished_text"));
    write(factory, {60, 134, 431, 62}, Look::LabelStyleGoldKelmScot, 50, replaceFirst(replaceFirst(L("popup_tournament_complete_rank_text"),
        "[rank]", GetRankString(mData.PlayerRank)), "[players]", std::to_string(mData.NumPlayers)));
    factory.CreateImage(Scale(110), Scale(200), "page_break");
    if (has(mData.RewardData, "cardsFromPacks")) ShowPacks(factory);
    else if (has(mData.RewardData, "tournamentCredits")) ShowCredits(factory);
    else {
        write(factory, {60, 232, 431, 44}, Look::LabelStyleBodyKelmScot, 32, L("popup_tournament_complete_no_prize_text"));
        write(factory, {60, 290, 431, 34}, Look::LabelStyleBodyKomika, 25, L("popup_tournament_complete_better_luck_text"));
    }
    factory.CreateQuorvansButton(Scale(200.5), Scale(386), Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) { OkayClicked(); }, L("okay"),
        {.fontSizeOverride = Scale(32)}, {.mouseClickSound = cKivoSounds::MOUSE_DEFAULT_CLICK, .mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay"});
    ShowPopupCB = [this] { SlideIn(*mFrame, .85 * Look::POPUP_SLIDE_UP_SPEED); };
}

// Those of the first set: there may be others among them.
void cmpTournamentCompletePopup::ShowPacks(cQuorvansKivoFactory& factory) {
    constexpr double PACK_WIDTH = 92, TEXT_WIDTH = 220;
    write(factory, {60, 218, 431, 34}, Look::LabelStyleBodyKomika, 25, L("popup_tournament_complete_you_won_text"));
    const std::vector<int> ids = asInts(member(mData.RewardData, "packDefIds"));
    if (ids.empty()) return;
    const cPackDef& pack = game().GetPackDef(ids.front());
    const auto picture = factory.CreateImage(Scale(154), Scale(248), pack.Image);
    picture->scaleX = picture->scaleY = Scale(PACK_WIDTH) / picture->Width();
    const std::string text = replaceFirst(replaceFirst(L("popup_tournament_complete_packs_text"), "[packs]", std::to_string(std::ranges::count(ids, ids.front()))),
                                          "[set]", L("set_" + std::to_string(pack.ExpansionId) + "_name"));
    factory.CreateLabelIn({Scale(264), Scale(277), Scale(TEXT_WIDTH), Scale(72)}, Look::LabelStyleBodyKelmScot, Scale(32),
                          {.maxTextWidth = int(Scale(TEXT_WIDTH)), .text = text, .verticalSpacing = Scale(-4)});
}

void cmpTournamentCompletePopup::ShowCredits(cQuorvansKivoFactory& factory) {
    constexpr double GAP = 8, MIDDLE = 310;
    write(factory, {60, 218, 431, 34}, Look::LabelStyleBodyKomika, 25, L("popup_tournament_complete_you_won_text"));
    const cKivoOptions middle{.vAlign = eKivoVAlign::CENTER};
    const auto amount = factory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(50),
        {.text = std::to_string(asInt(member(mData.RewardData, "tournamentCredits")))}, middle);
    const auto row = factory.CreateHGroup(0, 0, {amount, factory.CreateImage(0, 0, "tournament_credit", {}, middle)}, Scale(GAP), {.hAlign = eKivoHAlign::CENTER});
    row->y = Scale(MIDDLE) - row->Height() / 2;
}

void cmpTournamentCompletePopup::OkayClicked() {
    const auto& client = server().TournamentClient;
    const bool isInAnother = client.CurrentTournamentId != -1 && client.Tournament.State < eTournamentPhase::FINISHED;
    if (cGlobals::Header && !isInAnother) cGlobals::Header->SetTournamentMode(false);
    SlideOut(*mFrame, [closed = mData.ClosedCB] {
        popups().CloseGenericKivoComponentPopup();
        if (closed) closed();
    });
}

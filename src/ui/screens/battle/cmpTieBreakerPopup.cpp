#include "cmpTieBreakerPopup.h"
#include "cDefDataMgr.h"
#include "cPlayerIconDef.h"
#include "cUtils.h"
#include "cardface/cSwfCache.h"
#include "frame/shortcuts.h"

using ui::Ref;
using Look = cQuorvansUiConstants;

static constexpr double TOTAL_X = 500, TOTAL_WIDTH = 80, ROW_HEIGHT = 84;
static constexpr std::size_t TOTALS = 3, PROMPT = 4;      // steps, after one for each number

cmpTieBreakerPopup::cmpTieBreakerPopup(cTieBreakerPopupData data) : mData(std::move(data)) {
    constexpr double FIRST_ROW = 138, SECOND_ROW = 232;
    mUiFactory.CreateRectangle(0, 0, mMainContainer->Width(), mMainContainer->Height(), {.outlineThickness = 0}, {.alpha = 0});     // for taps
    mBackground = mUiFactory.CreateImage(0, mMainContainer->Height(), "frame_tie", {}, {.hAlign = eKivoHAlign::CENTER});
    CreateTexts();
    const bool isFirstAhead = mData.Player1.Score() > mData.Player2.Score();
    CreateRow(mData.Player1, FIRST_ROW, isFirstAhead);
    CreateRow(mData.Player2, SECOND_ROW, !isFirstAhead);
    for (const auto& step : mRevealed)
        for (const auto& node : step) node->alpha = 0;
    mMainContainer->pointer = mMainContainer->pointerChildren = false;
    ShowPopupCB = [this] {
        mGlow = cGlobals::SwfCache->GetSwf("assets/swf/tieBreakerGlow", Bind([this](cKivoSwf&) { GlowLoadedCB(); }));
        GlowLoadedCB();
    };
}

void cmpTieBreakerPopup::CleanUp() {
    SafeCleanUpSwf(mGlow);
    cmpPopup::CleanUp();
}

void cmpTieBreakerPopup::CreateTexts() {
    constexpr double TITLE_SIZE = 36, TITLE_WIDTH = 320, TIP_SIZE = 20, HEADING_SIZE = 20;
    const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER};
    const auto title = mBackground->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 12, Look::LabelStyleHeaderKelmScot, TITLE_SIZE,
        {.text = L("tie_breaker_popup_title")}, centred));
    cQuorvansKivoFactory::FitLabel(*title, TITLE_WIDTH);
    mBackground->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 76, Look::LabelStyleBodyKomika, TIP_SIZE,
        {.htmlText = "<font color='#ff0000'>" + L("battle_tip_popup_word_tip") + "</font> " + L("tie_breaker_popup_tip_text")}, centred));
    mBackground->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 108, Look::LabelStyleBodyKelmScot, HEADING_SIZE,
        {.text = L("tie_breaker_popup_total_label")}, {.hAlign = eKivoHAlign::CENTER, .hCenter = TOTAL_X + TOTAL_WIDTH / 2 - mBackground->Width() / 2}));
    const auto prompt = mBackground->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 344, Look::LabelStyleBodyKomika, TIP_SIZE,
        {.text = mData.IsLivePlay ? "" : ReplaceClickText(L("tie_breaker_popup_click_to_continue_label"))}, centred));
    mRevealed[PROMPT] = {prompt};
}

void cmpTieBreakerPopup::CreateRow(const cTieBreakerPlayer& player, double y, bool isWinner) {
    constexpr double NAME_X = 116, NAME_SIZE = 24, FIRST_ICON = 116, NEXT_ICON = 124, ICON_TOP = 32, NUMBER_SIZE = 24, WINNER_SIZE = 30;
    const auto row = mBackground->AddChildComponent(ui::New<cKivoContainer>(mBackground->Width(), ROW_HEIGHT));
    row->y = y;
    const auto frame = row->AddChildComponent(mUiFactory.CreateImage(40, 10, "player_frame_tie"));
    const auto icon = frame->AddChildComponent(mUiFactory.CreateImage(0, 0, game().GetPlayerIconDef(player.IconDefId)->ImageName,
        {.bitmapDataScale = .5}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    frame->Add(icon, 0);                                // below the frame's picture
    row->AddChildComponent(mUiFactory.CreateLabelWithStyle(NAME_X, 0, Look::LabelStyleBodyKelmScot, NAME_SIZE, {.text = player.Name}));

    struct cColumn { const char *Icon, *Tooltip; int Value; };
    const std::array columns{cColumn{"tie_attack", "tie_breaker_popup_damage_dealt_tooltip", player.DamageDealt},
                             cColumn{"tie_health", "tie_breaker_health_remaining_tooltip", player.HealthRemaining},
                             cColumn{"tie_mana", "tie_breaker_mana_remaining_tooltip", player.ManaRemaining}};
    for (std::size_t i = 0; i < columns.size(); ++i) {
        const auto sign = row->AddChildComponent(mUiFactory.CreateImage(FIRST_ICON + double(i) * NEXT_ICON, ICON_TOP, columns[i].Icon, {},
            {.tooltipText = L(columns[i].Tooltip)}));
        mRevealed[i].push_back(row->AddChildComponent(mUiFactory.CreateLabelWithStyle(sign->x + sign->Width() + 6, ICON_TOP + 10,
            Look::LabelStyleHeaderKelmScot, NUMBER_SIZE, {.text = std::to_string(columns[i].Value)})));
    }

    const auto total = row->AddChildComponent(ui::New<cKivoContainer>(TOTAL_WIDTH, ROW_HEIGHT));
    total->x = TOTAL_X;
    constexpr std::uint32_t NIGHT = 0x171026, BRASS = 0xB8863B;
    total->AddChildComponent(mUiFactory.CreateRectangle(0, 10, TOTAL_WIDTH, ROW_HEIGHT - 20,
        {.ellipseHeight = 20, .ellipseWidth = 20, .fillColor = NIGHT, .outlineColor = BRASS}));
    total->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, isWinner ? WINNER_SIZE : NUMBER_SIZE,
        {.fontColor = isWinner ? Look::COLOR_GOLDEN_YELLOW : Look::COLOR_WHITE, .text = std::to_string(player.Score())},
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    mRevealed[TOTALS].push_back(total);
    if (isWinner) mWinnersTotal = total;
}

void cmpTieBreakerPopup::GlowLoadedCB() {
    if (mIsShown || !mGlow || !mGlow->HasClip()) return;
    mIsShown = true;
    mGlow->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    mWinnersTotal->AddChildComponentAt(mGlow, 1);      // between its box and its number
    mGlow->Play();
    SlideIn(*mBackground);
    timer().After(this, Look::POPUP_SLIDE_UP_SPEED, [this] { Reveal(); });
}

void cmpTieBreakerPopup::Reveal() {
    constexpr double PAUSE = .2, FADE = .35, LIVE_CLOSES_AFTER = 5;
    double begin = PAUSE;
    for (const auto& step : mRevealed) {
        for (const auto& node : step) timer().Animate(node, FADE).To<&ui::Node::alpha>(1).Delay(begin);
        begin += FADE;
    }
    timer().After(this, begin, [this] {
        mMainContainer->pointer = mMainContainer->pointerChildren = true;
        if (mData.IsLivePlay) timer().After(this, LIVE_CLOSES_AFTER, [this] { Close(); });
        else mMainContainer->Listen(ui::On::Tap, this, [this](ui::Event&) { Close(); });
    });
}

void cmpTieBreakerPopup::Close() {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    mMainContainer->pointer = mMainContainer->pointerChildren = false;
    SlideOut(*mBackground, [closed = mData.ClosedCB] {
        popups().CloseGenericKivoComponentPopup();
        if (closed) closed();
    });
}

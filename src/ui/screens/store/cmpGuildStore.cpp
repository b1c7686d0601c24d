#include "cmpGuildStore.h"
#include "cCardStoreDef.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cmpCardStore.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpGuildStore::cmpGuildStore() {
    constexpr double PAPER_WIDTH = .43, PAPER_HEIGHT = .55, RIGHT = 8, BOTTOM = 54, GAP = 4;
    mUiFactory.AddComponent(0, 0, ui::New<cmpCardStore>(game().GuildCardStoreDefs(), [this] { Update(); }));
    auto paper = mUiFactory.CreateImage(0, 0, "bonus_paper");
    const double width = paper->Width() * PAPER_WIDTH, height = paper->Height() * PAPER_HEIGHT;
    auto panel = mUiFactory.CreateContainer(0, 0, width, height,
        {.bottom = Scale(BOTTOM), .hAlign = eKivoHAlign::RIGHT, .name = "honour", .right = Scale(RIGHT), .tooltipText = L("guild_store_honor_label"), .vAlign = eKivoVAlign::BOTTOM});
    panel->AddChildComponent(paper);
    paper->scaleX = PAPER_WIDTH, paper->scaleY = PAPER_HEIGHT;
    const cKivoOptions middle{.vAlign = eKivoVAlign::CENTER};
    mHonour = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(24), {}, middle);
    mRow = panel->AddChildComponent(mUiFactory.CreateHGroup(0, 0, {mUiFactory.CreateImage(0, 0, "honor", {.bitmapDataScale = Scale(.45)}, middle), mHonour}, Scale(GAP)));
    mRow->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    if (cGlobals::Header) {
        const auto [unlocked, all] = cmpCardStore::CountUnlocked(game().GuildCardStoreDefs());
        cGlobals::Header->SetUnlockedCardsText(replaceFirst(replaceFirst(L("header_unlocked_cards_text"), "[cards]", std::to_string(unlocked)), "[total]", std::to_string(all)));
    }
    Update();
}

void cmpGuildStore::CleanUp() {
    if (!CleanedUp()) ShowUnlockedCards(false);
    cmpStorePage::CleanUp();
}

void cmpGuildStore::Shown() {
    FadeToBackground("forest_background");
    ShowUnlockedCards(true);
}

void cmpGuildStore::ShowUnlockedCards(bool on) {
    if (cGlobals::Header && cGlobals::IsIpad) cGlobals::Header->SetUnlockedCardsVisible(on);
}

void cmpGuildStore::Update() {
    mHonour->SetText(std::to_string(player().Honor));
    if (mRow) mRow->Redraw();                           // a longer number takes its neighbour along
}

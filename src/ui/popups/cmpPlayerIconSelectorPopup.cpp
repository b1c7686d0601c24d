#include "cmpPlayerIconSelectorPopup.h"
#include "cDefDataMgr.h"
#include "cPlayerDataMgr.h"
#include "cPlayerIconDef.h"
#include "frame/cmpHeader.h"
#include "frame/shortcuts.h"
#include "playerProfile.h"
#include "rdrPlayerIcon.h"

using Look = cQuorvansUiConstants;

cmpPlayerIconSelectorPopup::cmpPlayerIconSelectorPopup()
    : mBackground(mUiFactory.CreateImage(0, Scale(cConstants::GAME_HEIGHT), "popup_large", {}, {.hAlign = eKivoHAlign::CENTER})),
      mIcons(std::make_shared<std::vector<cKivoRow>>()) {
    constexpr int COLUMNS = 6;
    constexpr double GRID_X = 70, GRID_Y = 92, WIDTH = 643, HEIGHT = 427, GAP = 5, SLIDER = 60;
    cQuorvansKivoFactory factory(*mBackground);
    factory.CreateContainer(0, 0, mBackground->Width(), mBackground->Height());
    factory.CreateLabelIn({Scale(180), Scale(15), Scale(434), Scale(48)}, Look::LabelStyleHeaderKelmScot, Scale(40),
                          {.text = L("player_icon_popup_title"), .textAlign = ui::TextStyle::Centre});
    factory.CreateQuorvansCloseButton(Scale(738), Scale(26), [this](cComponentData&) { Close(); })->name = "close";
    for (const auto& [id, def] : game().PlayerIconDefs()) {
        if (!def->Enabled) continue;
        const auto icon = std::make_shared<rPlayerIconData>();
        icon->PlayerIconDef = def.get();
        icon->Selected = id == player().PlayerIconDefId();
        icon->IconSelectedCB = [this](rdrPlayerIcon& chosen) { IconSelected(chosen); };
        mIcons->push_back(icon);
    }
    // The glow of a portrait at the edge is seen, too.
    factory.CreateContainer(Scale(GRID_X), Scale(GRID_Y))->clip = ui::Rect{-Scale(GAP), -Scale(GAP), Scale(WIDTH + SLIDER), Scale(HEIGHT + 2 * GAP)};
    mGrid = factory.CreateTouchGrid(0, 0, Scale(WIDTH), Scale(HEIGHT), COLUMNS, RendererClass<rdrPlayerIcon>(), mIcons,
                                    {.hGap = Scale(GAP), .sliderOffset = Scale(GAP), .useMask = false, .vGap = Scale(GAP)});
    ShowPopupCB = [this] { SlideIn(*mBackground); };
}

void cmpPlayerIconSelectorPopup::IconSelected(rdrPlayerIcon& icon) {
    cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
    const int chosen = static_cast<const rPlayerIconData&>(*icon.Data()).PlayerIconDef->DefId;
    if (chosen == player().PlayerIconDefId()) return Close();
    for (const cKivoRow& row : *mIcons) static_cast<rPlayerIconData&>(*row).Selected = row == icon.Data();     // the former one may be out of sight
    for (const auto& shown : mGrid->VisibleChildren()) static_cast<rdrPlayerIcon&>(*shown).ShowSelection();
    player().PlayerIconDefId(chosen);
    player().SavePlayerData(Bind([this] { Close(); }));
    cGlobals::Header->Update();
}

void cmpPlayerIconSelectorPopup::Close() {
    SlideOut(*mBackground, [] {
        popups().CloseGenericKivoComponentPopup();
        showPlayerProfile(cGlobals::AuthPlayerId);
    });
}

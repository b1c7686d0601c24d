#include "cmpRotatingHeroesHelpPopup.h"
#include "cDefDataMgr.h"
#include "frame/cBoxLabel.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cmpRotatingHeroesHelpPopup::cmpRotatingHeroesHelpPopup()
    : mPanel(mUiFactory.CreateImage(0, mMainContainer->Height(), "rotatingHeroes_instructions", {}, {.hAlign = eKivoHAlign::CENTER})) {
    constexpr double DELAY = .2, PACE = .85;
    const auto write = [this](ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text, const cBoxLabelOptions& options = {}) {
        cBoxLabelOptions all = options;
        all.text = text;
        addText(*mPanel, {Scale(box.x), Scale(box.y), Scale(box.w), Scale(box.h)}, style, Scale(size), all);
    };
    write({194, 8, 400, 50}, Look::LabelStyleHeaderKelmScot, 36, L("rotating_heroes_help_popup_title"));
    write({50, 96, 688, 40}, Look::LabelStyleGoldKelmScot, 30, L("rotating_heroes_help_popup_rotating_heroes_text"));
    const auto explain = [&](double x, double y, const std::string& topic) {
        const std::string key = "rotating_heroes_help_popup_" + topic;
        write({x, y, 200, 28}, Look::LabelStyleGoldKelmScot, 20, L(key + "_text"));
        const bool isSingleFont = cGlobals::UsesSingleFont();
        write({x, y + 26, 200, 96}, isSingleFont ? Look::LabelStyleBodyKelmScot : Look::LabelStyleBodyKomika, isSingleFont ? 17 : 20,
              replaceFirst(L(key + "_description"), "[hours]", std::to_string(game().RotatingHeroesRotateTimeHours)),
              {.lineSpacing = Scale(-5), .vAlign = eKivoVAlign::TOP, .wraps = true});
    };
    explain(236, 190, "daily_heroes");
    explain(236, 340, "triumph_progress");
    explain(465, 400, "buy_heroes");
    mPanel->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(Scale(734), Scale(14), [this](cComponentData&) { Close(); }));
    mPanel->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(319), Scale(480), Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) { Close(); },
        L("okay"), {}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay"}));
    ShowPopupCB = [this] { SlideIn(*mPanel, PACE * Look::POPUP_SLIDE_UP_SPEED, DELAY); };
}

void cmpRotatingHeroesHelpPopup::Close() {
    SlideOut(*mPanel, [] { popups().GoOn(); });
}

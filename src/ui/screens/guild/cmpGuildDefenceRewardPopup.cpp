#include "cmpGuildDefenceRewardPopup.h"
#include "frame/shortcuts.h"
#include <sstream>

using Look = cQuorvansUiConstants;

cmpGuildDefenceRewardPopup::cmpGuildDefenceRewardPopup(int wins, int battles, int honour)
    : mBgImage(mUiFactory.CreateImage(0, mMainContainer->Height(), "campaign_basic_popup", {}, {.hAlign = eKivoHAlign::CENTER})) {
    constexpr double MIDDLE = 311, WIDTH = 430, RESULT_Y = 130, ENLARGED = 30;          // the bard stands on the left
    const std::string key = "guild_defence_reward_popup_";
    const auto text = [&](double y, const cKivoLabelStyleDef& style, double size, const std::string& html) {
        const auto label = mBgImage->AddChildComponent(mUiFactory.CreateLabelWithStyle(0, 0, style, Scale(size), {.htmlText = html}, {.mouseChildren = false, .mouseEnabled = false}));
        cQuorvansKivoFactory::FitLabel(*label, Scale(WIDTH));
        label->x = Scale(MIDDLE) - label->Width() / 2, label->y = Scale(y) - label->Height() / 2;
        return label->Height();
    };
    mBgImage->AddChildComponent(mUiFactory.CreateImage(Scale(-96), Scale(-116), "bard", {}, {.mouseEnabled = false}));
    mBgImage->AddChildComponent(mUiFactory.CreateLabelIn({Scale(124), Scale(8), Scale(330), Scale(54)}, Look::LabelStyleHeaderKelmScot, Scale(36),
        {.text = L(key + "title"), .textAlign = ui::TextStyle::Centre}, {.mouseChildren = false, .mouseEnabled = false}));
    text(92, Look::LabelStyleBodyKomika, 22, L(key + "while_gone"));
    const auto enlarged = [](int number) { return "<font size='" + std::to_string(int(Scale(ENLARGED))) + "'>" + std::to_string(number) + "</font>"; };
    std::istringstream lines(replaceFirst(replaceFirst(L(key + "victoriously_defended"), "[wins]", enlarged(wins)), "[total]", enlarged(battles)));
    double y = RESULT_Y;
    for (std::string line; std::getline(lines, line);) y += text(y, Look::LabelStyleDarkBrownKelmScot, 24, line);
    text(182, Look::LabelStyleBodyKomika, 22, L(key + "reward"));
    const cKivoOptions upright{.vAlign = eKivoVAlign::CENTER};
    const auto row = mBgImage->AddChildComponent(mUiFactory.CreateHGroup(0, Scale(200), {mUiFactory.CreateImage(0, 0, "honor", {.bitmapDataScale = Scale(.6)}, upright),
        mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleGoldKelmScot, Scale(40), {.text = std::to_string(honour)}, upright)}, Scale(6)));
    row->x = Scale(MIDDLE) - row->Width() / 2;
    mBgImage->AddChildComponent(mUiFactory.CreateQuorvansButton(Scale(213.5), Scale(276), Look::BUTTON_SIZE_60_150_GREEN, [this](cComponentData&) { Close(); },
        L("okay"), {.fontSizeOverride = Scale(28)}, {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "okay"}));
    mBgImage->AddChildComponent(mUiFactory.CreateQuorvansCloseButton(Scale(529), Scale(8), [this](cComponentData&) { Close(); }))->name = "close";
    ShowPopupCB = [this] { SlideIn(*mBgImage); };
}

void cmpGuildDefenceRewardPopup::Close() {
    SlideOut(*mBgImage, [] { popups().GoOn(); });
}

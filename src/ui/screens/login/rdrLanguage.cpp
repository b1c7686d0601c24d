#include "rdrLanguage.h"
#include "cDefDataMgr.h"
#include "cResourceMgr.h"
#include "frame/cmpSimpleTitleTextTooltip.h"
#include "frame/shortcuts.h"

using Look = cQuorvansUiConstants;

cKivoRows languageRows(const std::function<void(const std::string&)>& clickedCB) {
    auto rows = std::make_shared<std::vector<cKivoRow>>();
    for (const std::string& language : game().Languages)
        rows->push_back(std::make_shared<rLanguageData>(language, language == cGlobals::Language, clickedCB));
    return rows;
}

void addLanguages(cQuorvansKivoFactory& factory, const std::function<void(const std::string&)>& clickedCB) {
    constexpr double GAP = 10, BOTTOM = 10;
    const cKivoRows rows = languageRows(clickedCB);
    const int count = int(rows->size());
    if (count < 2) return;
    const double width = count * (rdrLanguage::RDR_WIDTH + GAP) - GAP;
    factory.CreateHGrid((Scale(cConstants::GAME_WIDTH) - width) / 2, Scale(cConstants::GAME_HEIGHT) - rdrLanguage::RDR_HEIGHT - BOTTOM,
                        RendererClass<rdrLanguage>(), rows, 1, count, {.hGap = GAP});
}

rdrLanguage::rdrLanguage(cRendererArgs args) : rdrKivoBase(std::move(args)) {
    mUiFactory.CreateContainer(0, 0, RDR_WIDTH, RDR_HEIGHT);
    const auto clicked = [this](cComponentData&) {
        const auto row = std::dynamic_pointer_cast<rLanguageData>(Data());
        cKivoSounds::Play(cKivoSounds::MOUSE_DEFAULT_CLICK);
        if (row) row->ClickedCB(row->Language);
    };
    const auto row = std::dynamic_pointer_cast<rLanguageData>(Data());
    mButton = mUiFactory.CreateImageButton(0, 0, "language_" + (row ? row->Language : ""), {.clickCB = clicked},
                                           {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER});
    Update();
}

void rdrLanguage::UpdateData(const cKivoRow& row) {
    if (row == Data()) return;
    rdrKivoBase::UpdateData(row);
    Update();
}

void rdrLanguage::Redraw() {
    rdrKivoBase::Redraw();
    if (mButton) Update();
}

void rdrLanguage::Update() {
    const auto row = std::dynamic_pointer_cast<rLanguageData>(Data());
    visible = bool(row);
    if (!row) return;
    const std::string name = "language_" + row->Language;
    mButton->SetBitmap(eKivoButtonState::NORMAL, cResourceMgr::GetInstance().getBitmapAsset(name));
    mButton->SetTooltip(ui::New<cmpSimpleTitleTextTooltip>(L(name), Look::COLOR_WHITE, Look::COLOR_BLACK, ""));
    mButton->filters = {Look::DropShadow};
    if (row->Selected) mButton->filters.push_back({.kind = ui::Filter::Glow, .colour = 0xFF10E0F3, .blur = 16, .strength = 3});
}

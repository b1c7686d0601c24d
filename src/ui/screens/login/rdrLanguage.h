// A row of flags, one for each language of the game.
#pragma once
#include "frame/cQuorvansKivoFactory.h"
#include "rdrKivoBase.h"

struct rLanguageData : rKivoBase {
    rLanguageData(std::string language, bool selected, std::function<void(const std::string&)> clickedCB)
        : Language(std::move(language)), Selected(selected), ClickedCB(std::move(clickedCB)) {}
    std::string Language;                               // its code
    bool Selected;                                      // the flag glows
    std::function<void(const std::string&)> ClickedCB;
};
cKivoRows languageRows(const std::function<void(const std::string&)>& clickedCB);       // the current language is selected
// One row at the foot of a screen; nothing where there is but one language.
void addLanguages(cQuorvansKivoFactory& factory, const std::function<void(const std::string&)>& clickedCB);

class rdrLanguage : public rdrKivoBase {
public:
    static constexpr double RDR_WIDTH = 43, RDR_HEIGHT = 43;
    explicit rdrLanguage(cRendererArgs args);
    std::string_view ClassName() const override { return "rdrLanguage"; }
    double Width() const override { return RDR_WIDTH; }
    double Height() const override { return RDR_HEIGHT; }
    void UpdateData(const cKivoRow&) override;
    void Redraw() override;
    void Update();

private:
    cQuorvansKivoFactory mUiFactory{*this};
    ui::Ref<cKivoImage> mButton;
};

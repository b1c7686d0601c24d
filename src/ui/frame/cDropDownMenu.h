#pragma once
#include "cKivoFactory.h"
#include "rdrDropDownItem.h"

class cDropDownMenu;

struct cDropDownOptions {
    std::function<void(cDropDownMenu&)> buttonClickCB;  // after each opening and closing by hand
    std::string buttonImage = cQuorvansUiConstants::BUTTON_SIZE_44_146;
    cKivoCB changeCB;                                   // with the chosen row and its place
    int direction = 1;
    double fontSize = cQuorvansKivoFactory::BUTTON_FONT_SIZE;                               // of the button, if the text fits
    cRendererClass rendererClass = RendererClass<rdrDropDownItem>();
    std::string selectedButtonImage = cQuorvansUiConstants::BUTTON_SIZE_44_146_GREEN;       // while a choice but the first counts
};

// A button that opens a list of choices, which closes as soon as the player touches something else. The first choice is
// neutral: it stands for none.
class cDropDownMenu : public cKivoContainer {
public:
    static constexpr int DIRECTION_UP = 1, DIRECTION_DOWN = -1;
    cDropDownMenu(const std::string& label, cKivoRows items, cDropDownOptions options = {});
    std::string_view ClassName() const override { return "cDropDownMenu"; }
    void SetLabelText(const std::string& text, bool selectedLook = false);
    void UpdateBackgroundForSelectedIndex(int index);   // where the screen itself has changed the choice
    void Close();                                       // without a sound or a callback
    const std::vector<ui::Ref<rdrKivoBase>>& Options() const { return mGrid->AllChildren(); }
    bool IsOpen() const { return mBox->visible; }
    void SetEnabled(bool) override;

protected:
    bool TakesFocus() const override { return true; }

private:
    void Toggle();

    const cDropDownOptions mOptions;
    ui::Ref<cKivoImage> mButton;
    ui::Ref<cKivoRectangle> mBox;
    ui::Ref<cKivoVGrid> mGrid;
};

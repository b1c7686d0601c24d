// The header in the deck editor.
#include "cDeckDef.h"
#include "cDeploymentConfig.h"
#include "cKivoTextInput.h"
#include "cmpHeader.h"
#include "screens/battle/cmpTipIcon.h"

using Look = cQuorvansUiConstants;

static constexpr double DECK_NAME_SIZE = 24, DECK_NAME_WIDTH = 186;

static void fitDeckName(cKivoLabel& name) {
    constexpr double LINE = 1.25;
    cQuorvansKivoFactory::SetFittingText(name, name.Text(), Scale(DECK_NAME_SIZE), Scale(DECK_NAME_WIDTH));
    if (auto* field = dynamic_cast<cKivoTextInput*>(&name)) field->SetHeight(name.FontSize() * LINE);
    name.UpdatePosition();
}

void cmpHeader::CreateTournamentCountdown() {
    const cKivoOptions centred{.hAlign = eKivoHAlign::CENTER};
    mTournamentStatus = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(19), {}, centred);
    mTournamentTime = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleHeaderKelmScot, Scale(20), {.text = "??:??:??"}, centred);
    mTournamentCountdown = mUiFactory.CreateVGroup(0, 0, {mTournamentStatus, mTournamentTime}, Scale(-4),
        {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER, .visible = false});
}

void cmpHeader::ShowDeckEditorComponents(const cHeaderDeckEditor& editor) {
    if (mDeckEditor) HideDeckEditorComponents();
    mDeckEditor = AddChildComponent(ui::New<cKivoContainer>(Width(), Height()));
    const auto paper = CreatePaper(*mDeckEditor);
    paper->visible = true;
    if (editor.IsEditable) {
        mDeckName = ui::New<cKivoTextInput>("KelmScot", Scale(DECK_NAME_SIZE), Look::COLOR_BLACK, cKivoTextInputOptions{
            .align = ui::TextStyle::Centre, .maxChars = cGlobals::DeploymentConfig->DeckNameMaxLength, .onChange = [this, changed = editor.NameChangedCB](const std::string& name) {
                fitDeckName(*mDeckName);
                changed(name);
            }, .restrict = std::string(cConstants::NO_WHITESPACE_OR_QUOTES_RESTRICT_STRING), .text = editor.Deck.DeckName, .width = Scale(DECK_NAME_WIDTH)});
    } else {
        mDeckName = mUiFactory.CreateLabelWithStyle(0, 0, Look::LabelStyleBodyKelmScot, Scale(DECK_NAME_SIZE), {.text = editor.Deck.DeckName});
    }
    paper->AddChildComponent(mDeckName)->SetAlignmentProperties({.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER});
    fitDeckName(*mDeckName);
    mDeckName->visible = !editor.IsTournament;
    mDeckName->name = "deck_name";
    if (cConstants::ALLOW_DECK_IMPORT_EXPORT) {
        auto button = mUiFactory.CreateQuorvansButton(Scale(333), 0, Look::BUTTON_SIZE_60_60, [clicked = editor.ExportClickedCB](cComponentData&) { clicked(); }, "", {},
            {.mouseOverSound = cKivoSounds::MOUSE_DEFAULT_MOUSEOVER, .name = "export_deck", .tooltipText = L("deck_manager_export_deck_tooltip")});
        mDeckEditor->Add(button);
        button->AddChildComponent(mUiFactory.CreateImage(0, 0, "deck_export", {}, {.hAlign = eKivoHAlign::CENTER, .vAlign = eKivoVAlign::CENTER}));
    }
    mTipIcon = mDeckEditor->AddChildComponent(ui::New<cmpTipIcon>(editor.TipClickedCB));
    mTipIcon->x = Scale(600), mTipIcon->y = Scale(6);
    if (!editor.IsTournament) return;
    paper->AddChildComponent(mTournamentCountdown);
    mTournamentCountdown->visible = true;
    SecondPassedCB();
}

void cmpHeader::HideDeckEditorComponents() {
    if (const auto editor = std::exchange(mDeckEditor, nullptr)) {
        Add(mTournamentCountdown);
        editor->Remove();
        editor->CleanUp();
        mDeckName = nullptr;
        mTipIcon = nullptr;
    }
    SetPlayerVisible(true);
    mDecksButton->SetEnabled(true);
    if (!std::exchange(mTournamentCountdown->visible, false)) return;
    mShopButton->visible = true;
}

void cmpHeader::SetEditorDeckName(const std::string& name) {
    auto* field = dynamic_cast<cKivoTextInput*>(mDeckName.get());
    if (field && name.empty()) field->ClearText();
    else if (mDeckName) mDeckName->SetText(name);
    if (mDeckName) fitDeckName(*mDeckName);
}

void cmpHeader::SetEditorDeckNameEnabled(bool enabled) {
    if (!mDeckName) return;
    mDeckName->SetEnabled(enabled);
    mDeckName->pointerChildren = enabled;
}

void cmpHeader::ShowEditorTip() {
    if (mTipIcon) mTipIcon->ShowTip();
}
void cmpHeader::HideEditorTip() {
    if (mTipIcon) mTipIcon->HideTip();
}

#pragma once
#include "deckLook.h"

class cDeckRules;

struct cCurrentDeckOptions {
    const cDeckRules* ChallengeRules = nullptr;         // of the campaign challenge that it is for
    std::function<void()> ClickOverride;                // in place of choosing another deck
    std::function<void(const std::string& deckName)> DeckSelectedCB;
    std::function<void()> EditDeckClickCB;              // once the editor is open
    std::function<void()> EditOverride;                 // in place of opening it
    bool IsClickable = true;
    int LadderIndex = -1;                               // -1: for no arena
    bool SelectGuildWarDeck = false, SelectSkirmishDeck = false;
    bool ShowEditButton = true;
    std::string SubtitleText;
};

// The deck that the player has chosen for something. A tap on it chooses another one, its button edits it.
class cmpCurrentDeck : public cKivoComponent {
public:
    explicit cmpCurrentDeck(cDeck deck, cCurrentDeckOptions options = {});         // or null, while there is none
    std::string_view ClassName() const override { return "cmpCurrentDeck"; }
    double Width() const override { return Scale(301) * scaleX; }
    double Height() const override { return Scale(68) * scaleY; }
    void UpdateDeck(const cDeck& deck, int ladderIndex, bool guildWar = false, bool skirmish = false);
    void UpdateEditDeckButtonLabel(const std::string& text);
    void SetSubtitle(const std::string& text);          // where there is one

private:
    void CreateTexts(cQuorvansKivoFactory&);
    void ChangeDeckClicked();
    void DeckSelected(const std::string& name);
    void EditDeckClicked();

    cDeck mDeck;
    cCurrentDeckOptions mOptions;
    ui::Ref<cKivoImage> mBackground, mHeroIcon, mEditButton;
    ui::Ref<cKivoLabel> mName, mSubtitle;
};

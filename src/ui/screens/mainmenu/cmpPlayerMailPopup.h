#pragma once
#include "frame/cmpPopup.h"
#include "smartfox/cPlayerMailMessage.h"

struct cGuildStats;

// One letter of the game server, to be answered. The cross leaves it in the letter box.
class cmpPlayerMailPopup : public cmpPopup {
public:
    // Calls back when the letter has left the player's letter box.
    cmpPlayerMailPopup(cPlayerMailMessage message, std::function<void()> processedCB);
    std::string_view ClassName() const override { return "cmpPlayerMailPopup"; }

private:
    const cMessageParameter& Parameter(std::size_t index) const { return mMessage.MessageParams.at(index); }
    bool IsFromPlayer() const { return mMessage.MessageType == MESSAGE_FRIEND_REQUEST || mMessage.MessageType == MESSAGE_UNFRIEND_NOTIFICATION; }
    bool IsFromGuild() const { return mMessage.MessageType <= MESSAGE_PLAYER_STATUS_CHANGED; }
    void CreateTitles();
    void CreateBody();
    void CreateButtons();
    void AddText(const std::string& text, double y = 190, double height = 74);
    void AddAmounts(const std::vector<std::pair<ui::Ref<cKivoImage>, int>>& amounts);
    ui::Ref<cKivoImage> Icon(const char* name, double scale = 1);
    void CreatePlayerRow();
    void CreateGuildRow();
    void CreateWeeklyReward();
    void ShowGuildStats(const cGuildStats& stats);
    void Answer(bool accepted);
    void Close();

    const cPlayerMailMessage mMessage;
    const std::function<void()> mProcessedCB;
    const ui::Ref<cKivoImage> mPanel;
    cQuorvansKivoFactory mPanelFactory;                 // of what stands on it
    ui::Ref<cKivoHGroup> mButtons;
    int mProfileToOpen = -1, mGuildToOpen = -1;         // a profile, once the letter is out of the way
    bool mHasJoinedGuild = false;
};

#pragma once
#include "frame/cmpPopup.h"
#include "smartfox/clients/cSkirmishClient.h"

// After a skirmish: asks for another one, and shows what the opponent wants. When both do, the server begins it.
class cmpEndSkirmishBattlePopup : public cmpPopup {
public:
    explicit cmpEndSkirmishBattlePopup(bool victory);
    std::string_view ClassName() const override { return "cmpEndSkirmishBattlePopup"; }

private:
    using cStep = void (cmpEndSkirmishBattlePopup::*)();
    struct cButton { const char *ImageName, *TextKey; cStep Clicked; };
    void ShowButtons(const std::vector<cButton>& buttons);      // in place of those before
    void ShowNextDots();
    void Show();

    void LeaveBattleRoomFirst(cStep then);
    void RematchYesClickedCB() { LeaveBattleRoomFirst(&cmpEndSkirmishBattlePopup::SendRematchAccepted); }
    void RematchNoClickedCB() { LeaveBattleRoomFirst(&cmpEndSkirmishBattlePopup::SendRematchDeclined); }
    void OkayClickedCB() { LeaveBattleRoomFirst(&cmpEndSkirmishBattlePopup::Close); }
    void SendRematchAccepted();
    void SendRematchDeclined();
    void Send(cSkirmishClient::eRematchChoice choice, cStep confirmed);
    void AcceptMatchCB();
    void OpponentRematchChoiceCB(int choice);
    void ShowOpponentDeclined();
    bool OnSendRematchErrorCB(int errorId);
    void Close();

    ui::Ref<cKivoImage> mFrame;
    ui::Ref<cKivoLabel> mStateLabel;                    // dots, until the opponent has answered
    ui::Ref<cKivoHGroup> mButtons;
    ui::Timer mTimer;
    int mTicks = 0;
};

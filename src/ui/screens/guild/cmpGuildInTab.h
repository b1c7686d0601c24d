#pragma once
#include "cKivoTextInput.h"
#include "guildColumns.h"

// The guild's main page: who it is, what its members write, and what has happened.
class cmpGuildInTab : public cKivoContainer {
public:
    explicit cmpGuildInTab(std::function<void()> roomVarsUpdatedCB);
    std::string_view ClassName() const override { return "cmpGuildInTab"; }

private:
    void CreateBoards();
    void RoomVariablesUpdated();
    void CreateKingsMessage();
    bool IsTypingMessage() const;
    void CreateInformationPanel();
    void CreatePostRow();
    void CreateMessages();
    void CreateNewsPanel();
    double AddNews(cKivoContainer& list, const cGuildEventLogEntry& entry, double y);

    const std::function<void()> mRoomVarsUpdatedCB;
    const std::shared_ptr<cGuild> mGuild;
    std::optional<cGuildSeasonStats> mSeasonStats;
    guild::cPanel mKing, mInformation, mPostRow, mMessages, mNews;
    std::string mShownMessage;                          // with whose it is
    ui::Ref<cKivoTextInput> mMessageInput, mPostInput;
};

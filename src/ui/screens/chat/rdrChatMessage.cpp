#include "rdrChatMessage.h"
#include "frame/shortcuts.h"
#include "RichText.h"
#include "cPlayerDataMgr.h"
#include "frame/cTutorialSequenceMgr.h"
#include "popups/playerProfile.h"
#include "smartfox/clients/cChatClient.h"

using enum rChatData::eMessageType;

static bool isOfFriends(const rChatData& line) {
    return line.MessageType == MESSAGE_TYPE_FRIEND_ONLINE || line.MessageType == MESSAGE_TYPE_FRIEND_OFFLINE;
}

static std::string_view iconOf(const rChatData& line) {
    constexpr std::array<std::string_view, cChatClient::CHAT_ICON_NONE> ICONS{
        "star_icon", "quorvans_icon", "portal_icon", "tavisk_icon", "server_icon", "moderator_icon", "guild_legendary", "guild_epic"};
    return line.Icon >= 0 && line.Icon < int(ICONS.size()) ? ICONS[std::size_t(line.Icon)] : "";
}

static std::pair<std::uint32_t, double> backgroundOf(const rChatData& line) {       // and its opacity
    using r = rdrChatMessage;
    if (line.OverrideBackgroundColour) return {line.OverrideBackgroundColour, 1};
    switch (line.MessageType) {
    case MESSAGE_TYPE_PRIVATE: return {r::BACKGROUND_COLOUR_PRIVATE_MESSAGE, 1};
    case MESSAGE_TYPE_ADMIN: return {r::BACKGROUND_COLOUR_ADMIN, .5};
    case MESSAGE_TYPE_TOURNAMENT: return {r::BACKGROUND_COLOUR_TOURNAMENT, .5};
    default: return {line.MessageIndex % 2 ? r::BACKGROUND_COLOUR_DARK : r::BACKGROUND_COLOUR_LIGHT, 1};
    }
}

rdrChatMessage::rdrChatMessage(rChatData line, std::function<void(const evtChatReply&)> reply) : mLine(std::move(line)), mReply(std::move(reply)) {
    constexpr double TEXT_WIDTH = 310, FONT_SIZE = 20, MARGIN = 2, ICON_X = 5;
    const auto [colour, opacity] = backgroundOf(mLine);
    mUiFactory.CreateContainer(0, 0, Width());
    mBackground = mUiFactory.CreateRectangle(0, 0, Width(), 1, {.fillAlpha = opacity, .fillColor = colour, .outlineThickness = 0});
    mBackground->blend = ui::Blend::Multiply;           // the paper shows through
    if (const std::string_view icon = iconOf(mLine); !icon.empty()) mUiFactory.CreateImage(Scale(ICON_X), Scale(1), icon);

    const auto label = mUiFactory.CreateLabelWithStyle(Scale(MARGIN), Scale(MARGIN / 2), cQuorvansUiConstants::LabelStyleBodyKomika, Scale(FONT_SIZE),
        {.htmlText = Html(), .maxTextWidth = int(Scale(TEXT_WIDTH)), .verticalSpacing = -2});
    label->MakeSelectable();
    mBackground->SetHeight(std::ceil(label->TextHeight()) + Scale(MARGIN));

    ui::Text* text = label->GetTextField();
    const auto linkAt = [text](const ui::Event& event) { return text->LinkAt(text->FromStage(event.stage)); };
    text->Listen(ui::On::Move, text, [text, linkAt](ui::Event& event) { text->hand = !linkAt(event).empty(); });
    text->Listen(ui::On::Tap, this, [this, linkAt](ui::Event& event) { HandleLinkClickedCB(linkAt(event)); });
}

// ------------------------------------------------------------------ words
static std::string coloured(const char* colour, const std::string& html) { return "<font color=\"" + std::string(colour) + "\">" + html + "</font>"; }
static std::string linked(const char* event, const std::string& text) {
    return "<a href=\"event:" + std::string(event) + "\"><u>" + ui::EscapeHtml(text) + "</u></a>";
}

std::string rdrChatMessage::Name() const {
    const bool isOwn = mLine.PlayerName == player().PlayerName();
    if (mLine.MessageType == MESSAGE_TYPE_PRIVATE)
        return isOwn ? L("chat_private_message_to") + " " + linked("profile", mLine.PrivateMessagePlayerName) + ":"
                     : L("chat_private_message_from") + " " + linked("profile", mLine.PlayerName) + ":";
    const std::string name = linked("profile", mLine.PlayerName) + ":";
    return isOwn ? coloured("#0000FF", name) : name;
}

std::string rdrChatMessage::Html() const {
    constexpr std::size_t ROOM_FOR_ICON = 7, IN_CHINESE = 5, IN_JAPANESE = 3;           // in blanks
    std::string html;
    if (!isOfFriends(mLine)) html.append(cGlobals::Language == "chi" ? IN_CHINESE : cGlobals::Language == "jpn" ? IN_JAPANESE : ROOM_FOR_ICON, ' ');
    if (!trimmed(mLine.PlayerName).empty()) html += Name() + " ";
    const bool hasMarkup = mLine.MessageType == MESSAGE_TYPE_ADMIN || !mLine.HtmlEscape;
    const std::string words = hasMarkup ? mLine.Message : ui::EscapeHtml(mLine.Message);
    html += mLine.MessageType == MESSAGE_TYPE_FRIEND_ONLINE ? coloured("#01AC15", words)
          : mLine.MessageType == MESSAGE_TYPE_FRIEND_OFFLINE ? coloured("#AC1901", words) : words;
    const bool wasWhisperedToPlayer = mLine.MessageType == MESSAGE_TYPE_PRIVATE && mLine.PlayerName != player().PlayerName();
    return wasWhisperedToPlayer ? html + " " + coloured("#0000FF", "(" + linked("reply", L("chat_private_message_reply")) + ")") : html;
}

void rdrChatMessage::HandleLinkClickedCB(const std::string& link) {
    if (link == "reply") mReply({mLine.PlayerName});
    if (link == "profile" && mLine.PlayerId > 0 && !popups().IsShowingPopup() && !cTutorialSequenceMgr::IsRunning())
        showPlayerProfile(mLine.PlayerId);
}

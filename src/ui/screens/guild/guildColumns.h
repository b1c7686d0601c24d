// What the guild's pages have in common: three boards side by side, and waiting for answers.
#pragma once
#include "cGameError.h"
#include "frame/cQuorvansKivoFactory.h"
#include "frame/shortcuts.h"
#include "smartfox/cConnectionMgr.h"
#include "smartfox/clients/cGuildClient.h"
#include "smartfox/clients/cZoneGuildClient.h"

namespace guild {

using Look = cQuorvansUiConstants;
inline constexpr double COLUMN_WIDTH = 320, COLUMN_HEIGHT = 485, COLUMN_TOP = 126;
inline constexpr const char *OKAY = "guild_application_cancelled_okay_button", *RULES_ICON = "popup_icon_ladder_rules";

inline cGuildClient& room() { return server().GuildClient; }
inline cZoneGuildClient& zone() { return server().ZoneGuildClient; }
inline cZonePlayerClient& players() { return server().ZonePlayerClient; }
inline bool isMember() { return room().Guild->GuildId != -1; }
void setInput(bool on);                                 // of the scene that is shown; popups stay usable
void click();
void showGuild(int guildId, bool queue = false);        // its profile
void askForGuild(cKivoComponent& page, int guildId, std::function<void()> closed = nullptr);        // the same, once the server has told of it; the page waits
void showMainPage();                                    // in a new scene, if he is still looking at the guild
void showText(const std::string& title, const std::string& text, const char* icon, const char* button, std::function<void()> then = nullptr);
void showGuildGone(std::function<void()> then = nullptr);
int tierOf(int guildId);                                // its league; the lowest one before the server has told of the season
std::string tierName(int tier);
bool showApplicationRefused(int errorId, std::function<void()> then = nullptr);     // false: it has no words for that

cQuorvansKivoFactory factoryOn(cKivoComponent& ground);             // makes widgets on it
// A board under its heading, both of which stay. Places 0 to 2, from the left.
ui::Ref<cKivoContainer> createBoard(cKivoContainer& page, int place, const std::string& title);

// What stands on a board, made anew with each `Clear`. A board can bear several.
class cPanel {
public:
    explicit cPanel(ui::Ref<cKivoContainer> board = nullptr) : mBoard(std::move(board)) {}
    bool HasBoard() const { return bool(mBoard); }
    cQuorvansKivoFactory& Clear();
    cQuorvansKivoFactory& Add() { return *mFactory; }
    // Places are those on the board, in units of the layout.
    ui::Ref<cKivoLabel> Text(ui::Rect box, const cKivoLabelStyleDef& style, double size, const std::string& text, ui::TextStyle::Align align = ui::TextStyle::Left);
    ui::Ref<cKivoLabel> Paragraph(ui::Rect box, double size, const std::string& text, ui::TextStyle::Align align = ui::TextStyle::Left);    // wraps, from the top
    void Heading(double y, const char* key);            // in the middle
    void Break(double y);
    ui::Ref<cKivoImage> Button(double x, double y, const char* picture, const char* key, double size, std::function<void()> clicked);
    void Page(ui::Ref<cKivoComponent> part, double x, double y);
    // As much of the content as there is room for; what was scrolled before `Clear` stays so.
    void Scroll(ui::Rect place, ui::Ref<cKivoComponent> content, bool opensAtEnd = false);

private:
    ui::Ref<cKivoContainer> mBoard, mContent;
    struct cPlace { double Scrolled; bool IsAtEnd; };
    std::function<cPlace()> mPlaceNow;                  // none without a list
    std::optional<cPlace> mPlace;                       // before `Clear`; none: as it opens
    std::optional<cQuorvansKivoFactory> mFactory;
};

}

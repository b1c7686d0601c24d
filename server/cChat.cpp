#include "cChat.h"
#include "playerNames.h"

static constexpr std::size_t LONGEST_LINE = 500;

cChat::cChat(cGameServer& game) {
    const int room = game.Rooms.Open("Chat1", "Chat");
    game.Rooms.AllowJoining("Chat");
    game.OnLogin.push_back([&game, room](int player) { game.Rooms.Enter(player, room); });
    game.MayTalk = [&game](int player, const cRoom&, const std::string& text) {
        return text.size() <= LONGEST_LINE && !(game.Store.Load(player).Flags & ePlayerFlags::CHAT_BAN);
    };
}

#include "cChat.h"
#include "playerNames.h"

static constexpr int ROOMS = 9;
static constexpr std::size_t PLACES = 100, LONGEST_LINE = 500;

cChat::cChat(cGameServer& game) {
    for (int number = 1; number <= ROOMS; ++number) game.Rooms.Open("Chat" + std::to_string(number), "Chat", {}, PLACES);
    game.Rooms.AllowJoining("Chat");
    game.OnLogin.push_back([&game](int player) {
        const std::vector<const cRoom*> rooms = game.Rooms.OfGroup("Chat");
        const auto free = std::ranges::find_if(rooms, [](const cRoom* room) { return room->People.size() < room->MostPeople; });
        if (free != rooms.end()) game.Rooms.Enter(player, (*free)->Id);
    });
    const auto mayTalk = [&game](int player, const std::string& text) {
        return text.size() <= LONGEST_LINE && !(game.Store.Load(player).Flags & ePlayerFlags::CHAT_BAN);
    };
    game.MayTalk = [mayTalk](int player, const cRoom&, const std::string& text) { return mayTalk(player, text); };

    game.Commands["E.a"] = [&game, mayTalk](const cRequest& request) -> std::optional<cSfsObject> {
        const std::string &name = request.Parameters.GetText("a"), &text = request.Parameters.GetText("c");
        if (!mayTalk(request.Account.Id, text)) return {};
        const std::optional<int> receiver = game.Store.FindPlayer(name);
        if (receiver && game.IsOnline(*receiver)) game.SendPrivately(request.Account.Id, *receiver, text, cSfsObject().PutText("a", game.Store.Load(*receiver).Name).PutInt("b", *receiver));
        else game.Push(request.Account.Id, "E.A", cSfsObject().PutText("a", name));
        return {};
    };
}

// The lobby in which players open matches and join those of others. Afterwards both may ask for another one.
#pragma once
#include "company/friends.h"
#include "liveBattles.h"

class cSkirmishes {
public:
    cSkirmishes(cGameServer& game, cLiveBattles& battles, cFriends& friends);

private:
    static constexpr std::size_t MOST_MATCHES = 40;
    struct cMatch { int Creator, DeckRule, Visibility; };
    struct cRematch {                                   // the question after a battle
        std::array<int, 2> Players;
        int DeckRule;
        std::array<bool, 2> HasAccepted{};
        cWait Patience{};
    };

    std::optional<cSfsObject> List(const cRequest&) const;
    std::optional<cSfsObject> Open(const cRequest&);
    std::optional<cSfsObject> Join(const cRequest&);
    std::optional<cSfsObject> Cancel(const cRequest&);
    std::optional<cSfsObject> ChooseRematch(const cRequest&);

    std::shared_ptr<cDeckDef> DeckOf(int player, int deckRule) const;   // saved for skirmishes, if it keeps the rule
    cJson Describe(const cMatch& match) const;
    std::vector<cMatch>::iterator MatchOf(int creator) { return std::ranges::find(mMatches, creator, &cMatch::Creator); }
    std::vector<cRematch>::iterator RematchOf(int player) {
        return std::ranges::find_if(mRematches, [player](const cRematch& each) { return std::ranges::count(each.Players, player) > 0; });
    }
    bool IsOpenTo(int player, const cMatch& match) const;
    void Remove(int creator);
    bool Fight(std::array<int, 2> players, int deckRule);
    void TellOfNoRematch(int player);
    void DropRematch(int player);                       // the other hears that there will be none
    void EndPatience(std::array<int, 2> players);       // and so do both, whom it takes too long

    cGameServer& mGame;
    cLiveBattles& mBattles;
    cFriends& mFriends;
    const int mRoom;
    std::vector<cMatch> mMatches;
    std::vector<cRematch> mRematches;
};

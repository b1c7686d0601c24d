// What the player's record tells the screens. Without a screen, all of it may stay undone.
#pragma once
#include "cPackDef.h"
#include "json.h"
#include <functional>
#include <optional>

struct cFriendRewardDef;

// Packs that are opened one after another before the player's eyes: the cards of each, and what it is called and drawn as.
struct cPackReveal {
    std::vector<std::vector<int>> Cards;
    cMultipackDef Multipack;
};
struct cTournamentReward {
    int TournamentDefId, NumPlayers, PlayerRank;        // -1 where it is unknown
    cJson Reward;                                       // as the server sent it
    std::optional<cPackReveal> Packs;                   // for when the popup has closed
};

class iPlayerScreen {
public:
    virtual ~iPlayerScreen() = default;

    virtual void RefreshHeader() {}
    virtual void EnergyRegenerated(int /*amount*/) {}   // the world map counts it up
    virtual void RemindOfFullEnergy(std::optional<std::int64_t> /*time*/) {}    // a notification of the device; none: no longer
    virtual void MusicOptionChanged(bool /*isOn*/) {}
    virtual bool IsFullScreen() const { return false; }
    virtual void ToggleFullScreen() {}
    virtual void ReloadLocalization(std::function<void()> done) { done(); }
    virtual bool IsBattleAgainstSelf() const { return false; }                  // such a battle counts for nothing

    virtual void AnnounceUnlockedCard(int /*card*/) {}  // queues it; others show the queue
    virtual bool AnnounceRotatedOutHero(int /*hero*/) { return true; }          // false: not now, as a popup or a battle is showing

    // Rewards queue up in the order in which they come, until `ShowNextPopup`.
    virtual void QueueOpenedPack(int /*packDefId*/, std::vector<int> /*cards*/) {}
    virtual void QueueSingleCard(int /*card*/) {}
    virtual void QueueTournamentReward(cTournamentReward) {}
    virtual void QueueFriendsReward(const cFriendRewardDef&) {}
    virtual void QueueTutorialReward(int /*packDefId*/, std::vector<int> /*cards*/) {}
    virtual void QueueLoginAward(std::string /*kind*/, int /*card*/, int /*amount*/) {}     // its own queue, shown at once
    virtual void RevealPacks(cPackReveal) {}            // at once
    virtual void ShowNextPopup() {}                     // unless one is showing
};

// What friends are for: posts on walls, rewards for inviting, gifts. The server pays all of it.
#pragma once
#include "json.h"
#include <string>

struct cWallpostRewardDef {
    explicit cWallpostRewardDef(const cJson& object);
    int DefId = 0, RewardDefId = 0, RewardAmount = 0, MaxClickCount = 0;
    std::string RewardType;                             // "COINS", "GEMS", "ENERGY", "STONE" or "ESSENCE"
    std::string WallpostType, ImageUrl;
};

struct cFriendWallpostDef {                             // a boast on a friend's wall
    explicit cFriendWallpostDef(const cJson& object);
    std::string WallpostType, ImageUrl;
};

struct cSocialNotificationDef {
    explicit cSocialNotificationDef(const cJson& object);
    std::string Type;
    bool Enabled = false;
};

struct cFriendRewardDef {                               // for having invited a number of friends
    explicit cFriendRewardDef(const cJson& object);
    int DefId = 0, ItemDefId = -1, ItemQuantity = 0, FriendsRequired = 0;
    std::string ItemType;                               // "COINS", "GEMS" or "CARD"
};

struct cFreeGiftDef {                                   // sent to a friend, once the sender has the stars
    explicit cFreeGiftDef(const cJson& object);
    int GiftDefId = 0, DefId = -1, Quantity = 0, StarsRequired = 0;
    std::string Type;                                   // "ENERGY", "COINS", "STONE", "LIGHT_ESSENCE" or "DARK_ESSENCE"
    std::string Image;
};

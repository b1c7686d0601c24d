/*
 * Fills the records for wall posts, social notifications, friend rewards and free gifts from JSON.
 * The constructors work independently and share no state. Reward and gift types are put in
 * capitals after reading, while the wall post texts and the notification type stay as written.
 */
#include "cSocialDefs.h"
#include "cRecordReader.h"
#include "json.h"
#include "texts.h"

cWallpostRewardDef::cWallpostRewardDef(const cJson& object) {
    cRecordReader(object, "cWallpostRewardDef")
        .Need("DefId", DefId)
        .Need("RewardType", RewardType)
        .Need("RewardDefId", RewardDefId)
        .Need("RewardAmount", RewardAmount)
        .Need("MaxClickCount", MaxClickCount)
        .Need("WallpostType", WallpostType)
        .Need("ImageUrl", ImageUrl);
}

cFriendWallpostDef::cFriendWallpostDef(const cJson& object) {
    cRecordReader(object, "cFriendWallpostDef").Need("WallpostType", WallpostType).Need("ImageUrl", ImageUrl);
}

cSocialNotificationDef::cSocialNotificationDef(const cJson& object) {
    cRecordReader(object, "cSocialNotificationDef").Need("Type", Type).Need("Enabled", Enabled);
}

cFriendRewardDef::cFriendRewardDef(const cJson& object) {
    cRecordReader(object, "cFriendRewardDef")
        .Need("DefId", DefId)
        .Need("ItemType", ItemType)
        .Need("ItemQuantity", ItemQuantity)
        .Need("FriendsRequired", FriendsRequired)
        .May("ItemDefId", ItemDefId);
    // "coins" and "Coins" both become "COINS", so later comparisons need only the capital form.
    // ItemDefId stays -1 when its key is absent.
    ItemType = toUpper(ItemType);
}

cFreeGiftDef::cFreeGiftDef(const cJson& object) {
    cRecordReader(object, "cFreeGiftDef")
        .Need("GiftDefId", GiftDefId)
        .Need("Type", Type)
        .Need("Quantity", Quantity)
        .Need("StarsRequired", StarsRequired)
        .Need("Image", Image)
        .May("DefId", DefId);
    // Same treatment as for friend rewards. DefId is optional here and stays -1 when absent,
    // whereas GiftDefId is required.
    Type = toUpper(Type);
}

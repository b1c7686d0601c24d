// The messages with which the servers grant things. Each one is applied once and confirmed with the next save.
#pragma once
#include "json.h"
#include <functional>

class cPlayerDataMgr;

struct cMailboxMessageData {
    enum eType : int {
        MESSAGE_TYPE_GUILD_INVITE,
        MESSAGE_TYPE_ADMIN_COIN_ITEM,
        MESSAGE_TYPE_ADMIN_PREMIUM_ITEM,
        MESSAGE_TYPE_ADMIN_CARD_ITEM,
        MESSAGE_TYPE_PURCHASE,
        MESSAGE_TYPE_DAILY_REWARD,
        MESSAGE_TYPE_ACHIEVEMENT_REWARD,
        MESSAGE_TYPE_ADMIN_TAKE_CARD_ITEM,
        MESSAGE_TYPE_ADMIN_REMOVE_PURCHASE_IDENTIFIER,
        MESSAGE_TYPE_ADMIN_ADD_PURCHASE_IDENTIFIER,
        MESSAGE_TYPE_ADMIN_SET_CARD_FLAGS,
        MESSAGE_TYPE_SMARTFOX_PROCESS_PACK_DROPS,
        MESSAGE_TYPE_REMOVE_SCRAPPED_CARD,
        MESSAGE_TYPE_SOCIAL_FRIENDS_REWARD,
        MESSAGE_TYPE_SOCIAL_GIFT,
        MESSAGE_TYPE_SOCIAL_WALL_CLICK_REWARD,
        MESSAGE_TYPE_HERO_STAR_REWARD,
        MESSAGE_TYPE_TUTORIAL_REWARD,
        MESSAGE_TYPE_ADMIN_GRANT_HERO,
        MESSAGE_TYPE_ADMIN_REMOVE_HERO,
        MESSAGE_TYPE_PROMO_CODE_REWARD,
        MESSAGE_TYPE_TOURNAMENT_REWARD,
        MESSAGE_TYPE_ADMIN_TC_ITEM,
        MESSAGE_TYPE_SEALED_CARD_POOL,
        MESSAGE_TYPE_SUPER_REWARDS,
        MESSAGE_TYPE_VIP_LEVEL_UP_REWARD,
        MESSAGE_TYPE_ADVANCED_TUTORIAL_REWARD,
        MESSAGE_TYPE_AD_COLONY_V4VC_REWARD,
        MAILBOX_MESSAGE_TYPE_LOGIN_AWARD,
        MAILBOX_MESSAGE_WEEKLY_LADDER_AWARD,
        MAILBOX_MESSAGE_PURCHASE_AWARD
    };

    explicit cMailboxMessageData(const cJson& slots)
        : Id(asInt(member(slots, 0))), Type(asInt(member(slots, 1))), Parameters(member(slots, 2)) {}
    std::string AsString() const;                       // for a developer's eyes

    int Id, Type;
    cJson Parameters;                                   // by type; a structured reward stands at position 3
};

class cMailboxData {
public:
    explicit cMailboxData(const cJson& messages = nullptr) { SetMessages(messages); }
    void SetMessages(const cJson& messages);
    const std::vector<cMailboxMessageData>& Messages() const { return mMessages; }

    // Applies every message above the highest id seen so far and saves the record with the ids of those applied.
    // `done` runs once that has reached the server.
    void ProcessMessagesInMailbox(cPlayerDataMgr& player, std::function<void()> done);

private:
    std::vector<cMailboxMessageData> mMessages;         // by ascending id
    int mCurrentMessageId = 0;
};

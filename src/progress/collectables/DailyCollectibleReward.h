#pragma once
#include "core/Engine.h"

struct StoreEntry;

// The reward for finding all items of a day: an entry of the store, or cards of a character.
class DailyCollectibleReward {
public:
    static constexpr std::string_view DailyCollectibleCardsStoreEntry = "Daily Collectible Reward Character Cards";

    virtual ~DailyCollectibleReward() = default;
    void InitialiseShopReward(std::string_view storeId, int quantity);
    void InitialiseCharacterCardReward(std::string characterId, int quantity);

    const std::string& RewardShopID() const { return m_rewardShopID; }
    int RewardQuantity() const { return m_rewardQuantity; }
    bool IsCardsReward() const { return m_isCardsReward; }
    const std::string& CardsRewardCharacterID() const { return m_cardsRewardCharacterID; }

    // Gives the reward to the player. Returns false if the store has no entry for it.
    virtual bool Award(std::string_view reason) const;
    virtual StoreEntry* GetRewardStoreEntry() const;
    virtual int GetQuantity() const { return m_rewardQuantity; }

protected:
    static StoreEntry* GetStoreEntry(std::string_view storeId);
    void AwardStoreItem(const StoreEntry& entry, std::string_view reason) const;

private:
    static void AwardCards(const StoreEntry& entry, std::string_view reason);

    std::string m_rewardShopID, m_cardsRewardCharacterID;
    int m_rewardQuantity = 0;
    bool m_isCardsReward = false;
};

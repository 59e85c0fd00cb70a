#pragma once
#include "core/Engine.h"

struct StoreEntry;

// What a day's complete set of collectibles is worth: an entry of the store, or cards of a character.
class DailyCollectibleReward {
public:
    static constexpr std::string_view DailyCollectibleCardsStoreEntry = "Daily Collectible Reward Character Cards";

    virtual ~DailyCollectibleReward() = default;
    void InitialiseShopReward(std::string_view storeId, int quantity);
    void InitialiseCharacterCardReward(std::string characterId, int quantity);

    const std::string& RewardShopID() const { return m_rewardShopID; }
    int RewardQuantity() const { return m_rewardQuantity; }
    bool IsCardsReward() const { return m_isCardsReward; } // though the player may get rings in their place
    const std::string& CardsRewardCharacterID() const { return m_cardsRewardCharacterID; }

    // False, and none, if the store has no such entry.
    virtual bool Award(std::string_view reason) const;
    virtual StoreEntry* GetRewardStoreEntry() const;
    virtual int GetQuantity() const;

protected:
    static StoreEntry* GetStoreEntry(std::string_view storeId);
    void AwardStoreItem(const StoreEntry& entry, std::string_view reason) const;

private:
    int RingsForSpareCards() const;
    static void AwardCards(const StoreEntry& entry, std::string_view reason);

    std::string m_rewardShopID, m_cardsRewardCharacterID;
    int m_rewardQuantity = 0;
    bool m_isCardsReward = false;
};

#pragma once
#include "progress/collectables/DailyCollectibleReward.h"

// Gives a character as the day's reward, or a fallback reward if the player already has that character.
class DailyCollectibleFallbackReward : public DailyCollectibleReward {
public:
    void InitialiseShopReward(std::string_view storeId, int quantity, std::string_view fallbackId,
                              int fallbackQuantity);

    bool Award(std::string_view reason) const override;
    StoreEntry* GetRewardStoreEntry() const override;
    int GetQuantity() const override { return FallsBack() ? m_fallbackQuantity : RewardQuantity(); }

private:
    static bool AlreadyOwnsCharacter(StoreEntry* entry);
    bool FallsBack() const;
    bool AwardFallback(const StoreEntry* entry, std::string_view reason) const;

    std::string m_fallbackRewardShopID;
    int m_fallbackQuantity = 0;
};

#pragma once
#include "common/messages/schema/StoreEffectMessages.h"
#include "progress/liveevents/EventEffect.h"
#include "progress/store/StoreEntry.h"

namespace ZoltVrisk::Server {

// Changes one entry of the store during a live event. If the server hasn't set a value, its getter returns None, -1 or
// an empty value.
class EventEffectStoreItemModifier : public NetworkEventEffect<GameServerAPI::EventEffectStoreItemModifier> {
public:
    struct CurrencyRewardModifier {
        StoreGroup currencyRewardType = StoreGroup::None;
        int amount = 0;
    };

    std::string StoreID() const; // such as "single_ring_reward"
    bool HideInStore() const { return EffectNetworkData().hideInStore; }
    bool OnSale() const { return EffectNetworkData().onSale; }
    std::string StoreOfferLocID() const { return EffectNetworkData().storeOfferLocId.value_or(""); }

    std::string GetCharacterReward() const { return EffectNetworkData().characterRewardModifier.value_or(""); }
    std::vector<CurrencyRewardModifier> CurrencyRewardModifiers() const;
    PowerUpType GetPowerUpRewardType() const;
    int GetPowerUpRewardAmount() const;

    PaymentMethod GetPaymentMethod() const;
    std::span<const int> GetPaymentStoreCosts() const;
    // Returns the ids of the characters whose cards the player must pay, one for each cost in GetPaymentStoreCosts.
    // Only used if the price is in cards.
    std::span<const std::string> CharacterCostIDModifiers() const;

    // Price in the platform's store in US dollars, for analytics.
    float GetAnalyticsPrice() const;
    // Product id in the platform's store.
    std::string GetBackendID() const;
};

}

using ZoltVrisk::Server::EventEffectStoreItemModifier;

#pragma once
#include "common/messages/schema/StoreEffectMessages.h"
#include "progress/liveevents/EventEffect.h"
#include "progress/store/StoreEntry.h"

namespace ZoltVrisk::Server {

// Changes one entry of the store; the StoreModifier applies it. What the message leaves out reads as none, empty or -1,
// and so does a name that the game does not know, which is logged.
class EventEffectStoreItemModifier : public NetworkEventEffect<GameServerAPI::EventEffectStoreItemModifier> {
public:
    struct CurrencyRewardModifier {
        StoreGroup currencyRewardType = StoreGroup::None;
        int amount = 0;
    };

    std::string StoreID() const; // as the store writes it
    bool HideInStore() const { return EffectNetworkData().hideInStore; }
    bool OnSale() const { return EffectNetworkData().onSale; }
    std::string StoreOfferLocID() const { return EffectNetworkData().storeOfferLocId.value_or(""); }

    std::string GetCharacterReward() const { return EffectNetworkData().characterRewardModifier.value_or(""); }
    std::vector<CurrencyRewardModifier> CurrencyRewardModifiers() const;
    PowerUpType GetPowerUpRewardType() const;
    int GetPowerUpRewardAmount() const;

    PaymentMethod GetPaymentMethod() const;
    std::span<const int> GetPaymentStoreCosts() const;
    std::span<const std::string> CharacterCostIDModifiers() const; // for a price in cards: whose, one for each cost

    // Of the platform's own store.
    float GetAnalyticsPrice() const;
    std::string GetBackendID() const;
};

}

using ZoltVrisk::Server::EventEffectStoreItemModifier;

#pragma once
#include "meta/store/StoreEntry.h"
#include "online/liveevents/EventBehaviours.h"

// The effects by which a live event changes the store.
// Stand-in: their fields are filled by hand, with values that need no parsing.

// A multiplier that the server leaves out is 0.
struct EventEffectStoreGlobalModifier : EventEffect {
    float ringMultiplier = 0, korvexMultiplier = 0, gemMultiplier = 0, playerCostsMultiplier = 0;
};

// Changes one entry. What is none or empty stays as it is, but for the banner, which goes.
struct EventEffectStoreItemModifier : EventEffect {
    struct CurrencyRewardModifier {
        StoreGroup currencyRewardType = StoreGroup::None;
        int amount = 0;
    };

    std::string storeID;
    bool onSale = false, hideInStore = false;
    std::string storeOfferLocID;

    std::string characterReward;
    std::vector<CurrencyRewardModifier> currencyRewardModifiers;
    PowerUpType powerUpRewardType = PowerUpType::None;
    int powerUpRewardAmount = -1;

    PaymentMethod paymentMethod = PaymentMethod::None;
    std::vector<int> paymentStoreCosts;
    std::vector<std::string> characterCostIDModifiers; // for a price in cards: whose, one for each cost
};

struct EventEffectStorePromotionX2 : EventEffect {
    int showIntervalRuns = 0;
};

// Offers cards of a character for star rings.
struct EventEffectStoreCards : EventEffect, IEventEffectStoreEntry {
    std::string StoreEntryIdentifier() const override;
    void UpdateStoreEntry(StoreEntry& entry) const override;
    // The offer does not end in the middle of a purchase.
    bool CanEventProgressToNextState(EventStatus current, EventStatus next) const override;

    std::string uniqueId, characterCard;
    int awardAmount = 0, korvexCost = 0;
    bool onSale = false;
    std::string storeOfferLocID;
    std::optional<bool> displayRuleUnlocked, displayRuleEnoughToUnlock;
};

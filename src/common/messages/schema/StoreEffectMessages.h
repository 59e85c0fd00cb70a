/*
 * Declares data structs for event changes to the store: to single items, to the whole store
 * through multipliers, and as card offers. Nested messages are held by value in optionals, so
 * their types must be complete and stand above the struct that contains them. An empty optional
 * means that this part is absent, which a plain number or flag can't express. The tables in
 * StoreEffectMessages.cpp define the s_type members.
 */
#pragma once
#include "common/messages/Message.h"

// Messages that describe how live events change the store.
namespace GameServerAPI {

struct EventEffectStoreItemModifierPayment {
    std::optional<std::string> method;
    // Whole numbers in a list, not one price, so code must handle more than one entry and also an
    // empty list.
    std::vector<int> costs;
    OptionalList<std::string> costCharacterCards;
    static const MessageType s_type;
};

struct EventEffectStoreItemModifierBackendId {
    std::optional<std::string> android;
    std::optional<std::string> ios;
    static const MessageType s_type;
};

struct EventEffectStoreItemModifierAnalytics {
    float androidPriceUSD = 0;
    float iosPriceUSD = 0;
    static const MessageType s_type;
};

struct EventEffectStoreItemModifierCurrency {
    std::optional<std::string> currencyType;
    int amount = 0;
    static const MessageType s_type;
};

struct EventEffectStoreItemModifierPowerUp {
    std::optional<std::string> powerUpType;
    int amount = 0;
    static const MessageType s_type;
};

struct EventEffectStoreItemModifier {
    std::optional<std::string> storeId;
    bool hideInStore = false;
    // Marked neverWritten in the table of this type, unlike the flags around it.
    bool removesAds = false;
    bool onSale = false;
    std::optional<std::string> storeOfferLocId;
    std::optional<EventEffectStoreItemModifierBackendId> backendId;
    std::optional<EventEffectStoreItemModifierPayment> payment;
    std::optional<EventEffectStoreItemModifierAnalytics> analytics;
    // The only list among the rewards: several currencies can be modified at once, but just one
    // power-up and one character.
    MessageList<EventEffectStoreItemModifierCurrency> currencyRewardModifiers;
    std::optional<EventEffectStoreItemModifierPowerUp> powerUpRewardModifier;
    std::optional<std::string> characterRewardModifier;
    static const MessageType s_type;
};

// The factors start at 0, not at 1. A newly made object is therefore not a neutral modifier: a
// price of 100 multiplied by it gives 0.
struct EventEffectStoreGlobalModifier {
    float ringMultiplier = 0;
    float korvexMultiplier = 0;
    float gemMultiplier = 0;
    float playerCostsMultiplier = 0;
    static const MessageType s_type;
};

struct EventEffectStorePromotionX2 {
    int showIntervalRuns = 0;
    static const MessageType s_type;
};

struct EventEffectStoreCardsPayment {
    std::optional<std::string> backendId;
    float priceUSD = 0;
    std::optional<std::string> baseBackendId;
    bool korvexPayment = false;
    int korvexCost = 0;
    static const MessageType s_type;
};

struct DisplayRuleStoreCards {
    bool enabled = false;
    static const MessageType s_type;
};

struct EventEffectStoreCards {
    std::optional<std::string> uniqueId;
    std::optional<std::string> characterCard;
    int awardAmount = 0;
    // Check the payment of the current platform before use, as either can be empty while the other
    // is set.
    std::optional<EventEffectStoreCardsPayment> paymentIOS;
    std::optional<EventEffectStoreCardsPayment> paymentAndroid;
    std::optional<DisplayRuleStoreCards> displayRuleUnlocked;
    std::optional<DisplayRuleStoreCards> displayRuleEnoughToUnlock;
    bool onSale = false;
    std::optional<std::string> storeOfferLocId;
    static const MessageType s_type;
};

}

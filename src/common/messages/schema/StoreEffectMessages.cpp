/*
 * Defines the s_type of each store message as a table of field numbers, text names and member
 * pointers. The small messages come first, then those that contain them: payment, backend,
 * analytics, currency and power-up messages are parts of EventEffectStoreItemModifier, and the
 * cards payment and display rule are parts of EventEffectStoreCards. Besides required, two rarer
 * rules occur: CostCharacterCards is binaryOnly although its type passes readsJson, and RemovesAds
 * is neverWritten. Such exceptions show only in the fourth entry of a row, so keep that entry when
 * editing a row.
 */
#include "common/messages/schema/StoreEffectMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType EventEffectStoreItemModifierPayment::s_type(0x5AC13CC6, MessageFields<EventEffectStoreItemModifierPayment>{
    {0, "Method", &EventEffectStoreItemModifierPayment::method, required},
    {1, "Costs", &EventEffectStoreItemModifierPayment::costs, required},
    {2, "CostCharacterCards", &EventEffectStoreItemModifierPayment::costCharacterCards, binaryOnly},
}, MessageType::readsJson);

// Both platforms are required together: if an item modifier contains this part at all, it has to
// name an ID for Android and for iOS.
const MessageType EventEffectStoreItemModifierBackendId::s_type(0x0474158F, MessageFields<EventEffectStoreItemModifierBackendId>{
    {0, "Android", &EventEffectStoreItemModifierBackendId::android, required},
    {1, "Ios", &EventEffectStoreItemModifierBackendId::ios, required},
}, MessageType::readsJson);

// Unlike the backend IDs, neither price is required. A price of 0 in the struct can therefore also
// mean that none was given.
const MessageType EventEffectStoreItemModifierAnalytics::s_type(0x4FA3F646, MessageFields<EventEffectStoreItemModifierAnalytics>{
    {0, "AndroidPriceUSD", &EventEffectStoreItemModifierAnalytics::androidPriceUSD},
    {1, "IosPriceUSD", &EventEffectStoreItemModifierAnalytics::iosPriceUSD},
}, MessageType::readsJson);

// The type is a text, not an enumeration, so this table can't reject an unknown currency.
// EventEffectStoreItemModifierPowerUp follows the same pattern.
const MessageType EventEffectStoreItemModifierCurrency::s_type(0xCD483D51, MessageFields<EventEffectStoreItemModifierCurrency>{
    {0, "CurrencyType", &EventEffectStoreItemModifierCurrency::currencyType, required},
    {1, "Amount", &EventEffectStoreItemModifierCurrency::amount},
}, MessageType::readsJson);

const MessageType EventEffectStoreItemModifierPowerUp::s_type(0x72857140, MessageFields<EventEffectStoreItemModifierPowerUp>{
    {0, "PowerUpType", &EventEffectStoreItemModifierPowerUp::powerUpType, required},
    {1, "Amount", &EventEffectStoreItemModifierPowerUp::amount},
}, MessageType::readsJson);

// Only StoreId is required, so a modifier can change a single aspect of an item and leave out the
// rest. The required rows of a part apply within that part: without BackendId there is no need for
// Android or Ios, but with it both are needed. Because of its neverWritten rule, don't count on
// RemovesAds surviving when a message is written and read again.
const MessageType EventEffectStoreItemModifier::s_type(0xB3AD0920, MessageFields<EventEffectStoreItemModifier>{
    {0, "StoreId", &EventEffectStoreItemModifier::storeId, required},
    {1, "HideInStore", &EventEffectStoreItemModifier::hideInStore},
    {2, "RemovesAds", &EventEffectStoreItemModifier::removesAds, neverWritten},
    {3, "OnSale", &EventEffectStoreItemModifier::onSale},
    {4, "StoreOfferLocId", &EventEffectStoreItemModifier::storeOfferLocId},
    {5, "BackendId", &EventEffectStoreItemModifier::backendId},
    {6, "Payment", &EventEffectStoreItemModifier::payment},
    {7, "Analytics", &EventEffectStoreItemModifier::analytics},
    {8, "CurrencyRewardModifiers", &EventEffectStoreItemModifier::currencyRewardModifiers},
    {9, "PowerUpRewardModifier", &EventEffectStoreItemModifier::powerUpRewardModifier},
    {10, "CharacterRewardModifier", &EventEffectStoreItemModifier::characterRewardModifier},
}, MessageType::readsJson);

// None of the multipliers has a rule, so a message may name just one of them. The others are then
// not told apart from an explicit 0 by the struct.
const MessageType EventEffectStoreGlobalModifier::s_type(0x6988D430, MessageFields<EventEffectStoreGlobalModifier>{
    {0, "RingMultiplier", &EventEffectStoreGlobalModifier::ringMultiplier},
    {1, "KorvexMultiplier", &EventEffectStoreGlobalModifier::korvexMultiplier},
    {2, "GemMultiplier", &EventEffectStoreGlobalModifier::gemMultiplier},
    {3, "PlayerCostsMultiplier", &EventEffectStoreGlobalModifier::playerCostsMultiplier},
}, MessageType::readsJson);

const MessageType EventEffectStorePromotionX2::s_type(0x3B17E5E7, MessageFields<EventEffectStorePromotionX2>{
    {0, "ShowIntervalRuns", &EventEffectStorePromotionX2::showIntervalRuns},
}, MessageType::readsJson);

// One type for both ways to pay: KorvexPayment and KorvexCost stand beside the backend IDs and the
// price, and no row is required. The table does not enforce a consistent choice.
const MessageType EventEffectStoreCardsPayment::s_type(0xA92E4739, MessageFields<EventEffectStoreCardsPayment>{
    {0, "BackendId", &EventEffectStoreCardsPayment::backendId},
    {1, "PriceUSD", &EventEffectStoreCardsPayment::priceUSD},
    {2, "BaseBackendId", &EventEffectStoreCardsPayment::baseBackendId},
    {3, "KorvexPayment", &EventEffectStoreCardsPayment::korvexPayment},
    {4, "KorvexCost", &EventEffectStoreCardsPayment::korvexCost},
}, MessageType::readsJson);

// The only field has number 1, not 0. The numbers are written out and don't follow from the
// position of a row, so don't renumber it to match the other tables.
const MessageType DisplayRuleStoreCards::s_type(0xBA4E0460, MessageFields<DisplayRuleStoreCards>{
    {1, "Enabled", &DisplayRuleStoreCards::enabled},
}, MessageType::readsJson);

// The payments for the two platforms are separate fields of one type, and neither is required, so
// an offer can exist for one platform only. The two display rules also share a type and differ
// just in their field number and name.
const MessageType EventEffectStoreCards::s_type(0x21068A0D, MessageFields<EventEffectStoreCards>{
    {0, "UniqueId", &EventEffectStoreCards::uniqueId, required},
    {1, "CharacterCard", &EventEffectStoreCards::characterCard, required},
    {2, "AwardAmount", &EventEffectStoreCards::awardAmount},
    {3, "PaymentIOS", &EventEffectStoreCards::paymentIOS},
    {4, "PaymentAndroid", &EventEffectStoreCards::paymentAndroid},
    {5, "DisplayRuleUnlocked", &EventEffectStoreCards::displayRuleUnlocked},
    {6, "DisplayRuleEnoughToUnlock", &EventEffectStoreCards::displayRuleEnoughToUnlock},
    {7, "OnSale", &EventEffectStoreCards::onSale},
    {8, "StoreOfferLocId", &EventEffectStoreCards::storeOfferLocId},
}, MessageType::readsJson);
// clang-format on

}

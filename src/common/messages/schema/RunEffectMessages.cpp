/*
 * Defines the s_type of each run and reward message as a table whose rows tie a field number and a
 * text name to a pointer to the struct member. The text name is a separate literal, so renaming a
 * C++ member leaves the message format alone, while editing the literal or the number changes it.
 * Rows without a fourth entry have no explicit rule; the others are marked required, a name that
 * the using-declaration below brings in from MessageField::Rule. Within each table the numbers
 * rise from 0 without gaps, and all the types pass readsJson.
 */
#include "common/messages/schema/RunEffectMessages.h"
#include "common/messages/MessageType.h"

namespace GameServerAPI {

using enum MessageField::Rule;

// clang-format off: one line for each field
const MessageType ExtraCardDrops::s_type(0x6FB69824, MessageFields<ExtraCardDrops>{
    {0, "CostKorvex", &ExtraCardDrops::costKorvex},
    {1, "CostRewardedVideo", &ExtraCardDrops::costRewardedVideo},
}, MessageType::readsJson);

// EventEffectTrackCards and EventEffectSpringRewards both hold a list of this type under
// DefaultRaritySettings, so an edit of these rows changes the format of both effects.
const MessageType RarityWeighting::s_type(0x711860DF, MessageFields<RarityWeighting>{
    {0, "Rarity", &RarityWeighting::rarity},
    {1, "TrackDropWeighting", &RarityWeighting::trackDropWeighting},
}, MessageType::readsJson);

// Only the character is required, because an override has no target without it. The weighting has
// no rule and is 0 in a newly made struct. Like RarityWeighting, this type is part of two effects,
// in both under the name CharacterDropWeightOverride.
const MessageType CharacterWeightOverride::s_type(0xFAC4EDCD, MessageFields<CharacterWeightOverride>{
    {0, "Character", &CharacterWeightOverride::character, required},
    {1, "TrackDropWeighting", &CharacterWeightOverride::trackDropWeighting},
}, MessageType::readsJson);

// The rules here go together with the list types in the header: DefaultRaritySettings is required
// and a RequiredList, while ExtraDailyTrackCardDrops and CharacterDropWeightOverride have no rule
// and are MessageLists. Whoever changes the rule of a list should look at the type of its member
// too. MinSpawnDistances is required even though EnableDifficultyBasedSpawnDistance, the switch
// before it, is not.
const MessageType EventEffectTrackCards::s_type(0x2F3643E3, MessageFields<EventEffectTrackCards>{
    {0, "UniqueId", &EventEffectTrackCards::uniqueId, required},
    {1, "EnableDifficultyBasedSpawnDistance", &EventEffectTrackCards::enableDifficultyBasedSpawnDistance},
    {2, "MinSpawnDistances", &EventEffectTrackCards::minSpawnDistances, required},
    {3, "MaxSpreadFromSpawnDistance", &EventEffectTrackCards::maxSpreadFromSpawnDistance},
    {4, "MinRandomSpawnSpread", &EventEffectTrackCards::minRandomSpawnSpread},
    {5, "MaxRandomSpawnSpread", &EventEffectTrackCards::maxRandomSpawnSpread},
    {6, "MinRandomSpawnDistanceFromCollectibles", &EventEffectTrackCards::minRandomSpawnDistanceFromCollectibles},
    {7, "MaxDailyTrackCardDrops", &EventEffectTrackCards::maxDailyTrackCardDrops},
    {8, "ExtraDailyTrackCardDrops", &EventEffectTrackCards::extraDailyTrackCardDrops},
    {9, "DefaultRaritySettings", &EventEffectTrackCards::defaultRaritySettings, required},
    {10, "CharacterDropWeightOverride", &EventEffectTrackCards::characterDropWeightOverride},
    {11, "EnableEventDialogs", &EventEffectTrackCards::enableEventDialogs},
    {12, "LocalisationIdentifier", &EventEffectTrackCards::localisationIdentifier, required},
    {13, "ComingSoonNotificationHours", &EventEffectTrackCards::comingSoonNotificationHours},
    {14, "NewsfeedWeighting", &EventEffectTrackCards::newsfeedWeighting},
}, MessageType::readsJson);

// No field is required here, not even MinSpawnDistances, which is an OptionalList in this struct
// but a required vector in EventEffectTrackCards. Rows 5 to 7 have the same text names as rows 1
// to 3 of that other table, so rows can't be copied from one to the other without changing their
// numbers.
const MessageType EventEffectTrackCollection::s_type(0xFC06221E, MessageFields<EventEffectTrackCollection>{
    {0, "NumToCollect", &EventEffectTrackCollection::numToCollect},
    {1, "MinDistance", &EventEffectTrackCollection::minDistance},
    {2, "MaxDistance", &EventEffectTrackCollection::maxDistance},
    {3, "MinDistanceOtherCollectibles", &EventEffectTrackCollection::minDistanceOtherCollectibles},
    {4, "DisableIfRewardsAlreadyOwned", &EventEffectTrackCollection::disableIfRewardsAlreadyOwned},
    {5, "EnableDifficultyBasedSpawnDistance", &EventEffectTrackCollection::enableDifficultyBasedSpawnDistance},
    {6, "MinSpawnDistances", &EventEffectTrackCollection::minSpawnDistances},
    {7, "MaxSpreadFromSpawnDistance", &EventEffectTrackCollection::maxSpreadFromSpawnDistance},
}, MessageType::readsJson);

// Nothing is required, so a reward can lack its RewardShopID as well as its CardCharacter. Both
// are optionals, and code that uses a reward has to test them first.
const MessageType DailyCollectibleReward::s_type(0x0F66C5D2, MessageFields<DailyCollectibleReward>{
    {0, "RewardShopID", &DailyCollectibleReward::rewardShopID},
    {1, "RewardQuantity", &DailyCollectibleReward::rewardQuantity},
    {2, "CharacterCardReward", &DailyCollectibleReward::characterCardReward},
    {3, "CardCharacter", &DailyCollectibleReward::cardCharacter},
}, MessageType::readsJson);

// Both the fallback and the cheater reward need a shop ID, but their quantities have no rule and
// start at 0 in the struct. DailyRewards is required as well, so the fallback does not replace the
// list. The two newsfeed texts may be absent.
const MessageType EventEffectDailyCollectible::s_type(0x514E976E, MessageFields<EventEffectDailyCollectible>{
    {0, "FallbackRewardShopID", &EventEffectDailyCollectible::fallbackRewardShopID, required},
    {1, "FallbackRewardQuantity", &EventEffectDailyCollectible::fallbackRewardQuantity},
    {2, "CheaterRewardShopID", &EventEffectDailyCollectible::cheaterRewardShopID, required},
    {3, "CheaterRewardQuantity", &EventEffectDailyCollectible::cheaterRewardQuantity},
    {4, "CheatingThresholdDays", &EventEffectDailyCollectible::cheatingThresholdDays},
    {5, "DailyRewards", &EventEffectDailyCollectible::dailyRewards, required},
    {6, "NewsfeedWeighting", &EventEffectDailyCollectible::newsfeedWeighting},
    {7, "NewsfeedTitleLocID", &EventEffectDailyCollectible::newsfeedTitleLocID},
    {8, "NewsfeedHintLocID", &EventEffectDailyCollectible::newsfeedHintLocID},
}, MessageType::readsJson);

// The table states no relation between the two values. As MaxValue is exclusive, a range with a
// single value needs a maximum one higher than the minimum: 5 and 6 stand for exactly 5.
const MessageType AwardQuantities::s_type(0xB698BC86, MessageFields<AwardQuantities>{
    {0, "MinValue", &AwardQuantities::minValue},
    {1, "MaxValue", &AwardQuantities::maxValue},
}, MessageType::readsJson);

// Korvex, rings and gems each have three rows: weighting, rounding and quantities. Cards have one
// weighting for all rarities, in row 10, followed by a pair of rounding and quantities for each of
// the four rarities. All seven lists of quantities are required, also those of an award whose
// weighting is 0. A new kind of award needs the same rows here and the same members in the struct.
const MessageType EventEffectSpringRewards::s_type(0xE4B8AD6C, MessageFields<EventEffectSpringRewards>{
    {0, "UniqueId", &EventEffectSpringRewards::uniqueId, required},
    {1, "KorvexAwardWeighting", &EventEffectSpringRewards::korvexAwardWeighting},
    {2, "KorvexAwardRounding", &EventEffectSpringRewards::korvexAwardRounding},
    {3, "KorvexAwardQuantities", &EventEffectSpringRewards::korvexAwardQuantities, required},
    {4, "RingAwardWeighting", &EventEffectSpringRewards::ringAwardWeighting},
    {5, "RingAwardRounding", &EventEffectSpringRewards::ringAwardRounding},
    {6, "RingAwardQuantities", &EventEffectSpringRewards::ringAwardQuantities, required},
    {7, "GemAwardWeighting", &EventEffectSpringRewards::gemAwardWeighting},
    {8, "GemAwardRounding", &EventEffectSpringRewards::gemAwardRounding},
    {9, "GemAwardQuantities", &EventEffectSpringRewards::gemAwardQuantities, required},
    {10, "CardAwardWeighting", &EventEffectSpringRewards::cardAwardWeighting},
    {11, "CommonCardAwardRounding", &EventEffectSpringRewards::commonCardAwardRounding},
    {12, "CommonCardAwardQuantities", &EventEffectSpringRewards::commonCardAwardQuantities, required},
    {13, "RareCardAwardRounding", &EventEffectSpringRewards::rareCardAwardRounding},
    {14, "RareCardAwardQuantities", &EventEffectSpringRewards::rareCardAwardQuantities, required},
    {15, "EpicCardAwardRounding", &EventEffectSpringRewards::epicCardAwardRounding},
    {16, "EpicCardAwardQuantities", &EventEffectSpringRewards::epicCardAwardQuantities, required},
    {17, "LegendaryCardAwardRounding", &EventEffectSpringRewards::legendaryCardAwardRounding},
    {18, "LegendaryCardAwardQuantities", &EventEffectSpringRewards::legendaryCardAwardQuantities, required},
    {19, "DefaultRaritySettings", &EventEffectSpringRewards::defaultRaritySettings, required},
    {20, "CharacterDropWeightOverride", &EventEffectSpringRewards::characterDropWeightOverride},
}, MessageType::readsJson);

// The reward must be named, but its quantity has no rule. In a newly made struct it is 0, not 1.
const MessageType EventEffectCompletedEventRewards::s_type(0x3BF9412A, MessageFields<EventEffectCompletedEventRewards>{
    {0, "MainReward", &EventEffectCompletedEventRewards::mainReward, required},
    {1, "MainRewardQuantity", &EventEffectCompletedEventRewards::mainRewardQuantity},
}, MessageType::readsJson);

// A content set without its ID can't be looked up, hence the rule; the takeover flag starts as
// false.
const MessageType EventEffectContentSet::s_type(0xFB6AB834, MessageFields<EventEffectContentSet>{
    {0, "ContentSetID", &EventEffectContentSet::contentSetID, required},
    {1, "IsTakeoverContentSet", &EventEffectContentSet::isTakeoverContentSet},
}, MessageType::readsJson);
// clang-format on

}

/*
 * Declares plain data structs that hold the settings of live-event effects for runs, collectibles
 * and rewards. Small structs, such as RarityWeighting and AwardQuantities, are elements of the
 * lists in the larger ones and are therefore declared before them. Texts are optionals, so a
 * missing text can be told from an empty one, but numbers and flags have no such state: their 0 or
 * false can also mean that nothing was set. The s_type members are defined in
 * RunEffectMessages.cpp, whose tables must follow the members here.
 */
#pragma once
#include "common/messages/CharacterCardRarity.h"
#include "common/messages/schema/EventMessages.h"

// Messages with which the server changes runs and rewards during live events.
namespace GameServerAPI {

// The two costs are independent members, so the struct itself allows both, one or neither to be
// set.
struct ExtraCardDrops {
    int costKorvex = 0;
    bool costRewardedVideo = false;
    static const MessageType s_type;
};

struct RarityWeighting {
    CharacterCardRarity rarity{};
    int trackDropWeighting = 0;
    static const MessageType s_type;
};

// Refers to a character by text, whereas RarityWeighting uses an enumeration.
struct CharacterWeightOverride {
    std::optional<std::string> character;
    int trackDropWeighting = 0;
    static const MessageType s_type;
};

struct EventEffectTrackCards {
    std::optional<std::string> uniqueId;
    bool enableDifficultyBasedSpawnDistance = false;
    // A vector has no state for "missing", which suits a field that is marked required; compare
    // the OptionalList in EventEffectTrackCollection.
    std::vector<float> minSpawnDistances;
    float maxSpreadFromSpawnDistance = 0;
    float minRandomSpawnSpread = 0;
    float maxRandomSpawnSpread = 0;
    float minRandomSpawnDistanceFromCollectibles = 0;
    int maxDailyTrackCardDrops = 0; // 0: no limit
    MessageList<ExtraCardDrops> extraDailyTrackCardDrops;
    RequiredList<RarityWeighting> defaultRaritySettings;
    MessageList<CharacterWeightOverride> characterDropWeightOverride;
    bool enableEventDialogs = false;
    std::optional<std::string> localisationIdentifier;
    int comingSoonNotificationHours = 0;
    int newsfeedWeighting = 0;
    static const MessageType s_type;
};

struct EventEffectTrackCollection {
    int numToCollect = 0;
    float minDistance = 0;
    float maxDistance = 0;
    float minDistanceOtherCollectibles = 0;
    bool disableIfRewardsAlreadyOwned = false;
    bool enableDifficultyBasedSpawnDistance = false;
    // Unlike the vector of the same name in EventEffectTrackCards, this list need not be present,
    // so check for it before reading elements.
    OptionalList<float> minSpawnDistances;
    float maxSpreadFromSpawnDistance = 0;
    static const MessageType s_type;
};

struct DailyCollectibleReward {
    std::optional<std::string> rewardShopID;
    int rewardQuantity = 0;
    bool characterCardReward = false;
    // A separate optional beside characterCardReward: a true flag does not guarantee that a
    // character is named.
    std::optional<std::string> cardCharacter;
    static const MessageType s_type;
};

struct EventEffectDailyCollectible {
    std::optional<std::string> fallbackRewardShopID;
    int fallbackRewardQuantity = 0;
    std::optional<std::string> cheaterRewardShopID;
    int cheaterRewardQuantity = 0;
    int cheatingThresholdDays = 0;
    RequiredList<DailyCollectibleReward> dailyRewards;
    int newsfeedWeighting = 0;
    std::optional<std::string> newsfeedTitleLocID;
    std::optional<std::string> newsfeedHintLocID;
    static const MessageType s_type;
};

// A half-open range: minValue 10 and maxValue 20 cover 10 to 19. Equal values, such as the two
// initial zeros, cover nothing.
struct AwardQuantities {
    int minValue = 0;
    int maxValue = 0; // exclusive
    static const MessageType s_type;
};

struct EventEffectSpringRewards {
    std::optional<std::string> uniqueId;
    int korvexAwardWeighting = 0;
    int korvexAwardRounding = 0;
    RequiredList<AwardQuantities> korvexAwardQuantities;
    int ringAwardWeighting = 0;
    int ringAwardRounding = 0;
    RequiredList<AwardQuantities> ringAwardQuantities;
    int gemAwardWeighting = 0;
    int gemAwardRounding = 0;
    RequiredList<AwardQuantities> gemAwardQuantities;
    // This one weighting belongs to the cards of all rarities; only the roundings and quantities
    // below are separate for each rarity.
    int cardAwardWeighting = 0;
    int commonCardAwardRounding = 0;
    RequiredList<AwardQuantities> commonCardAwardQuantities;
    int rareCardAwardRounding = 0;
    RequiredList<AwardQuantities> rareCardAwardQuantities;
    int epicCardAwardRounding = 0;
    RequiredList<AwardQuantities> epicCardAwardQuantities;
    int legendaryCardAwardRounding = 0;
    RequiredList<AwardQuantities> legendaryCardAwardQuantities;
    // The same element types as in EventEffectTrackCards, so the trackDropWeighting member also
    // occurs here, where the effect is about awards.
    RequiredList<RarityWeighting> defaultRaritySettings;
    MessageList<CharacterWeightOverride> characterDropWeightOverride;
    static const MessageType s_type;
};

struct EventEffectCompletedEventRewards {
    std::optional<std::string> mainReward;
    int mainRewardQuantity = 0;
    static const MessageType s_type;
};

struct EventEffectContentSet {
    std::optional<std::string> contentSetID;
    bool isTakeoverContentSet = false;
    static const MessageType s_type;
};

}

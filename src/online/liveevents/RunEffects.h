#pragma once
#include "online/liveevents/EventBehaviours.h"
#include "run/collectables/CollectableSpacing.h"

// The effects by which a live event changes a run.
// Stand-in: their fields are filled by hand, and they place nothing on the track and show no dialog themselves.

// How likely a card of each rarity is, and of the characters that the event puts in the spotlight.
struct EventCardWeights {
    std::map<CharacterCardRarity, int> defaultRaritySettings;
    std::map<std::string, int, std::less<>> characterWeightOverrides;
};

// The price of one more run with cards, beyond the day's cap.
struct ExtraCardDrops {
    int costKorvex = 0;
    bool costRewardedVideo = false;
};

struct EventEffectTrackCards : EventEffect, EventCardWeights, IEventBannerProvider {
    bool ShouldShowMainMenuEventBanner() const override { return enableEventDialogs; }
    void ShowDialogFromEventBanner() override {}
    Ref<Texture> GetBannerIcon() const override { return {}; }
    const CollectableSpacing& GetCurrentDistanceParameters() const { return spacing; }

    CollectableSpacing spacing;
    int maxDailyTrackCardDrops = 0;
    std::vector<ExtraCardDrops> extraDailyTrackCardDrops;
    bool enableEventDialogs = false;
};

struct EventEffectSpringRewards : EventEffect, EventCardWeights {
    ENUMERATION(RewardQuantityType, None, Korvex, Ring, Gem, CardCommon, CardRare, CardEpic, CardLegendary)
    struct AwardQuantities {
        int minValue = 0, maxValue = 0; // a draw stays below the second
    };

    static RewardQuantityType GetRewardQuantityType(ResourceName resource); // none for cards
    static RewardQuantityType GetCardRewardQuantityType(CharacterCardRarity rarity);
    int TotalRewardWeighting() const;

    // In the order in which a draw walks them.
    std::vector<std::pair<ResourceName, int>> resourceWeightingSettings{
        {ResourceName::Prismors, 0}, {ResourceName::GoldRings, 0}, {ResourceName::Gems, 0}, {ResourceName::Card, 0}};
    std::map<RewardQuantityType, int> resourceRoundingSettings;
    std::map<RewardQuantityType, std::vector<AwardQuantities>> resourceQuantitySettings; // by difficulty
};

// Tokens to collect on the track.
struct EventEffectTrackCollection : EventEffect, IEventEffectProgress {
    double Progress() const override { return collected; }
    double Total() const override { return numToCollect; }
    std::string ProgressString() const override { return fmt::format("{}/{}", collected, numToCollect); }
    int CurrentSpringSectionProgress() const override { return collectedInSection; }
    double RaceSessionProgress() const override { return collectedInRace; }
    bool EffectActiveDuringLastRace() const override { return activeDuringLastRace; }
    int Steps() const override { return numToCollect; }
    const CollectableSpacing& GetCurrentDistanceParameters() const { return spacing; }
    Ref<Object> GetRandomCollectibleToSpawn() const {
        return tokens.empty() ? nullptr : tokens[Random::Range(0, int(tokens.size()))];
    }

    CollectableSpacing spacing;
    std::vector<Ref<Object>> tokens; // templates with an EventCollectable
    int numToCollect = 0, collected = 0, collectedInRace = 0, collectedInSection = 0;
    bool activeDuringLastRace = false;
    Ref<Texture> displayIcon;
};

// Other enemies, bosses and sounds.
struct EventEffectContentSet : EventEffect {
    std::string contentSetID;
    bool isTakeoverContentSet = false;
};

// Every run starts in this zone.
struct EventEffectTakeoverZone : EventEffect {
    TrackZone zone = TrackZone::Invalid;
};

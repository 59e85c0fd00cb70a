#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/sound/SoundClip.h"

class DailyCollectibleProgression;
class DailyCollectibleReward;

// One of the items that the player must find on the track in a day.
struct DailyCollectibleItemData {
    std::string identifier;
    int order = 0; // items appear by rising order; those with a negative order come last, shuffled
    float minSpawnRange = 0, maxSpawnRange = 0; // the distance from the previous item is random within this range
    Ref<Sprite> topBarHUDShadow, topBarHUDCollected;
    Ref<Object> collectibleItem; // object to copy onto the track; has a DailyCollectibleTrackItem component
    Ref<SoundClip> collectionSFX;

    DESCRIBE(DailyCollectibleItemData, void, identifier, order, minSpawnRange, maxSpawnRange, topBarHUDShadow,
             topBarHUDCollected, collectibleItem, collectionSFX)
};

// How an item moves on the track, and how it flies to the runner.
struct DailyCollectibleMotionParameters {
    std::string attractionBone = "zlt_Bip";
    float magnetRange = 35, magnetSpeed = 0.25f;
    bool moveUpOnAttraction = false, enableBounce = true;
    float moveUpSpeed = 2, bounceSpeed = 2;

    DESCRIBE(DailyCollectibleMotionParameters, void, attractionBone, magnetRange, magnetSpeed, moveUpOnAttraction,
             enableBounce, moveUpSpeed, bounceSpeed)
};

// Contents of the asset bundle for a live event with daily collectibles.
struct DailyCollectibleAssetData {
    DailyCollectibleMotionParameters motionParameters;
    std::vector<DailyCollectibleItemData> trackItems;
    Ref<Object> rewardFlowPrefab;

    DESCRIBE(DailyCollectibleAssetData, void, motionParameters, trackItems, rewardFlowPrefab)
};

// The parameters that the server sends for a live event with daily collectibles.
struct DailyCollectibleEventParams {
    std::vector<std::shared_ptr<DailyCollectibleReward>> dailyRewards; // one for each day of the event
    std::shared_ptr<DailyCollectibleReward> offlineCheatReward;
};

// All data of one live event with daily collectibles. Its parts are shared pointers, because a run may still use them
// after the event has ended.
struct DailyCollectibleData {
    DailyCollectibleEventParams eventParams;
    std::shared_ptr<const DailyCollectibleAssetData> assetData;
    std::shared_ptr<DailyCollectibleProgression> progression;
};

// Interface to a live event in which the player collects items on the track each day. FillData provides the event's
// items, its rewards and the player's progress.
class IDailyCollectibleDataAdapter {
public:
    virtual ~IDailyCollectibleDataAdapter() = default;
    virtual bool FillData(DailyCollectibleData& data) = 0;
};

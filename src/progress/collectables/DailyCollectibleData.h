#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/sound/SoundClip.h"

class DailyCollectibleProgression;
class DailyCollectibleReward;

// One of the things that the player collects in a day.
struct DailyCollectibleItemData {
    std::string identifier;
    int order = 0;                              // negative: after all others, in any order
    float minSpawnRange = 0, maxSpawnRange = 0; // of the gap before it
    Ref<Sprite> topBarHUDShadow, topBarHUDCollected;
    Ref<Object> collectibleItem; // a template with a DailyCollectibleTrackItem
    Ref<SoundClip> collectionSFX;

    DESCRIBE(DailyCollectibleItemData, void, identifier, order, minSpawnRange, maxSpawnRange, topBarHUDShadow,
             topBarHUDCollected, collectibleItem, collectionSFX)
};

// How an item waits on the track, and flies to the runner.
struct DailyCollectibleMotionParameters {
    std::string attractionBone = "zlt_Bip";
    float magnetRange = 35, magnetSpeed = 0.25f;
    bool moveUpOnAttraction = false, enableBounce = true;
    float moveUpSpeed = 2, bounceSpeed = 2;

    DESCRIBE(DailyCollectibleMotionParameters, void, attractionBone, magnetRange, magnetSpeed, moveUpOnAttraction,
             enableBounce, moveUpSpeed, bounceSpeed)
};

// What an event's bundle holds.
struct DailyCollectibleAssetData {
    DailyCollectibleMotionParameters motionParameters;
    std::vector<DailyCollectibleItemData> trackItems;
    Ref<Object> rewardFlowPrefab;

    DESCRIBE(DailyCollectibleAssetData, void, motionParameters, trackItems, rewardFlowPrefab)
};

// What the server says.
struct DailyCollectibleEventParams {
    std::vector<std::shared_ptr<DailyCollectibleReward>> dailyRewards; // by day
    std::shared_ptr<DailyCollectibleReward> offlineCheatReward;
};

// All of one event. Its parts are shared with the event, which may end while a run still plays with them.
struct DailyCollectibleData {
    DailyCollectibleEventParams eventParams;
    std::shared_ptr<const DailyCollectibleAssetData> assetData;
    std::shared_ptr<DailyCollectibleProgression> progression;
};

// What hands such an event to the game. Whatever carries it is also Tracked.
class IDailyCollectibleDataAdapter {
public:
    virtual ~IDailyCollectibleDataAdapter() = default;
    virtual bool FillData(DailyCollectibleData& data) = 0; // false if it could not
};

#pragma once
#include "engine/graphics/assets/Texture.h"
#include "progress/collectables/DailyCollectibleData.h"

namespace ZoltVrisk::Server {

// The pictures and templates of a live event, in a block for each kind of effect that needs any. An event's bundle
// holds one, named like itself.
class EventData : public Asset {
public:
    struct EffectTrackCollectionData {
        std::vector<Ref<Object>> objectsToSpawn; // each with an EventCollectable
        Ref<Texture> hudIcon;

        DESCRIBE(EffectTrackCollectionData, void, objectsToSpawn, hudIcon)
    };
    struct EffectClassicAnnouncementData {
        Ref<Texture> eventBackground, eventImage, eventComingSoonImage, eventIcon;

        DESCRIBE(EffectClassicAnnouncementData, void, eventBackground, eventImage, eventComingSoonImage, eventIcon)
    };
    struct EffectDailyCollectibleData {
        std::vector<DailyCollectibleItemData> trackCollectibleObjects;
        DailyCollectibleMotionParameters motionParameters;
        Ref<Object> rewardFlowPrefab; // with a MenuContent_DailyCollectibleRewardFlow

        DESCRIBE(EffectDailyCollectibleData, void, trackCollectibleObjects, motionParameters, rewardFlowPrefab)
    };
    struct InterstitialData {
        std::string name;
        Ref<Object> interstitialPrefab; // with a DialogContent_ServerInterstitial

        DESCRIBE(InterstitialData, void, name, interstitialPrefab)
    };
    struct EffectInterstitialData {
        const InterstitialData* GetInterstitial(std::string_view name) const;

        std::vector<InterstitialData> interstitialDatas;

        DESCRIBE(EffectInterstitialData, void, interstitialDatas)
    };
    struct EffectTakeoverDialogData {
        Ref<Object> eventPrefabEventPrefab; // with a DialogContent_ServerEventPrefab
        Ref<Texture> eventIcon, eventDialogBackground, eventDialogBackgroundComingSoon;
        Ref<Texture> eventKeyArt, eventKeyArtComingSoon;

        DESCRIBE(EffectTakeoverDialogData, void, eventPrefabEventPrefab, eventIcon, eventDialogBackground,
                 eventDialogBackgroundComingSoon, eventKeyArt, eventKeyArtComingSoon)
    };
    struct EffectTrackCardsData {
        Ref<Object> serverEventPrefab; // with a DialogContent_ServerEventPrefab
        Ref<Texture> bannerIcon, eventDialogBackground, eventDialogBackgroundComingSoon;
        Ref<Texture> eventKeyArt, eventKeyArtComingSoon;

        DESCRIBE(EffectTrackCardsData, void, serverEventPrefab, bannerIcon, eventDialogBackground,
                 eventDialogBackgroundComingSoon, eventKeyArt, eventKeyArtComingSoon)
    };
    struct PrefabData {
        std::string name;
        Ref<Object> prefab;

        DESCRIBE(PrefabData, void, name, prefab)
    };
    struct EffectNewsfeedArticleData {
        const PrefabData* GetCustomArticlePrefab(std::string_view name) const;

        std::vector<PrefabData> customArticlePrefabs;

        DESCRIBE(EffectNewsfeedArticleData, void, customArticlePrefabs)
    };
    struct EffectMainMenuBackgroundData {
        Ref<Object> mainMenuPrefab;

        DESCRIBE(EffectMainMenuBackgroundData, void, mainMenuPrefab)
    };

    std::optional<EffectTrackCollectionData> effectTrackCollection;
    std::optional<EffectClassicAnnouncementData> effectClassicAnnouncement;
    std::optional<EffectDailyCollectibleData> effectDailyCollectible;
    std::optional<EffectInterstitialData> effectInterstitial;
    std::optional<EffectTakeoverDialogData> effectTakeoverDialog;
    std::optional<EffectTrackCardsData> effectTrackCards;
    std::optional<EffectNewsfeedArticleData> effectNewsfeedArticle;
    std::optional<EffectMainMenuBackgroundData> effectMainMenuBackground;

    DESCRIBE(EventData, Asset, effectTrackCollection, effectClassicAnnouncement, effectDailyCollectible,
             effectInterstitial, effectTakeoverDialog, effectTrackCards, effectNewsfeedArticle,
             effectMainMenuBackground)
};

// One block of an effect's asset data; none without the data or the block.
//   FindBlock(AssetBundleData(), &EventData::effectTrackCards)
template <class Block> const Block* FindBlock(Ref<const EventData> data, std::optional<Block> EventData::* block) {
    return data && (*data).*block ? &*((*data).*block) : nullptr;
}

}

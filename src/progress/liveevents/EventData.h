#pragma once
#include "engine/graphics/assets/Texture.h"
#include "progress/collectables/DailyCollectibleData.h"

namespace ZoltVrisk::Server {

// The pictures and object templates of a live event, grouped by the class of EventEffect that uses them. Each event
// bundle contains one EventData with the bundle's name.
class EventData : public Asset {
public:
    struct EffectTrackCollectionData {
        std::vector<Ref<Object>> objectsToSpawn; // objects to copy; each has an EventCollectable component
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
        // Template of the page that gives the daily reward. Has a MenuContent_DailyCollectibleRewardFlow component.
        Ref<Object> rewardFlowPrefab;

        DESCRIBE(EffectDailyCollectibleData, void, trackCollectibleObjects, motionParameters, rewardFlowPrefab)
    };
    struct InterstitialData {
        std::string name;
        // Template of the interstitial dialog's content. Has a DialogContent_ServerInterstitial component.
        Ref<Object> interstitialPrefab;

        DESCRIBE(InterstitialData, void, name, interstitialPrefab)
    };
    struct EffectInterstitialData {
        const InterstitialData* GetInterstitial(std::string_view name) const;

        std::vector<InterstitialData> interstitialDatas;

        DESCRIBE(EffectInterstitialData, void, interstitialDatas)
    };
    struct EffectTakeoverDialogData {
        // Template of the event dialog's content. Has a DialogContent_ServerEventPrefab component.
        Ref<Object> eventPrefabEventPrefab;
        Ref<Texture> eventIcon, eventDialogBackground, eventDialogBackgroundComingSoon;
        Ref<Texture> eventKeyArt, eventKeyArtComingSoon;

        DESCRIBE(EffectTakeoverDialogData, void, eventPrefabEventPrefab, eventIcon, eventDialogBackground,
                 eventDialogBackgroundComingSoon, eventKeyArt, eventKeyArtComingSoon)
    };
    struct EffectTrackCardsData {
        // Template of the event dialog's content. Has a DialogContent_ServerEventPrefab component.
        Ref<Object> serverEventPrefab;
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

// FindBlock(data, &EventData::effectTrackCards) returns null if `data` is null or the member is empty.
template <class Block> const Block* FindBlock(Ref<const EventData> data, std::optional<Block> EventData::* block) {
    return data && (*data).*block ? &*((*data).*block) : nullptr;
}

}

#pragma once
#include "common/messages/ResourceName.h"
#include <cstdint>
#include <string>
#include <string_view>

enum class AdFormatType : int;
namespace GameServerAPI {
enum class TrackZone : int;
}
namespace engine {
class DateTime;
}
using GameServerAPI::TrackZone;

// Reports what happens in the game, with one function for each analytics event. These functions never throw: an error
// is logged, and that event is lost.
class GameAnalyticsCollector {
public:
    using Text = std::string_view;

    static void RunStartEvent();
    static void RunHeadStartEvent();
    static void PowerUpCollectedEvent(Text powerUpTypeName);
    // Call this when the runner jumps from a spring. The event is sent later, because it contains the number of swipes
    // during the jump.
    static void RunSpringEvent(Text springType, Text newZone);
    static void RunBossEvent(Text bossStep);
    static void RunDeathEvent(Text reason);
    static void RunReviveScreenEvent(bool isAdButtonShown, Text reviveTypeUsed, int reviveCost);
    static void RunEndEvent();
    static void AnimalCollectedEvent(Text animalName, int count, int total);
    static void GrizmekDefeatedEvent(Text enemyName, int count);

    // `cardRarity` and `cardName` are only set for cards.
    static void ResourceGivenEvent(ResourceName resource, Text resourceType, Text reason, Text storeId,
                                   int totalQuantity, int quantity, Text cardRarity = {}, Text cardName = {});
    static void ResourceUsedEvent(ResourceName resource, Text resourceType, Text reason, Text storeId,
                                  int totalQuantity, int quantity, Text cardRarity = {}, Text cardName = {});
    // Reports a gain as ResourceGivenEvent and a loss as ResourceUsedEvent.
    static void ResourceChanged(ResourceName resource, Text resourceType, Text reason, Text storeId, int totalQuantity,
                                int change, Text cardRarity = {}, Text cardName = {});
    // `price` must be read before the purchase, because buying an upgrade changes its price.
    static void PurchaseCompleteEvent(Text item, Text itemType, Text currency, int price, bool internalPurchase);
    static void PurchaseFailedEvent(Text item, Text itemType, Text currency, int price, Text reason,
                                    bool internalPurchase);
    static void BundleReceivedEvent(Text id, Text reason);
    static void WheelSpinEvent(Text prize, int cost, Text currency);
    static void CalendarCollectEvent(Text prize, int day);

    static void NewMissionEvent(Text missionID, Text missionSet, Text missionList, int missionIndex);
    static void MissionCompleteEvent(Text missionID, Text missionSet, Text missionList, int missionIndex, bool skipped);
    static void MissionCollectEvent(Text missionID, Text missionSet, Text missionList, int missionIndex, int xpGain,
                                    Text resource, int quantity, Text secondResource, int secondQuantity);
    static void UpgradeCharacterEvent(Text characterID, Text rarity, Text currency, Text upgradeType, int currencyPrice,
                                      int upgradeLevel, int xpAwarded, int cardPrice, int korvexGain, int gemGain);
    static void UnlockCharacterEvent(Text characterID, Text rarity, Text reason);
    static void CharacterSelectedEvent(Text screenID, Text characterID, Text rarity, bool isUnlocked);
    static void MainMenuCharacterImpressionEvent(Text characterID, Text rarity);
    static void BuilderPinCompletedEvent(Text builderPinID, TrackZone zone);
    static void DailyCollectibleCompleteEvent(int rewardScheduleEntry, Text storeID, Text eventID, Text eventName,
                                              int lifetimeCollectiblesCompleted, int eventCollectiblesCompleted,
                                              int timesRewarded, Text reason);
    static void DailyCollectiblePickedUpEvent(Text eventID, Text collectibleName);
    static void NewPlayerEvent();
    static void UpdateEvent(Text oldVersion);

    // Analytics events about the connection to the game server. Pass enumeration values by name, such as "Timeout".
    static void VriskServerLoginEvent(Text socialTarget, Text connectionError, bool differentAccountToLocal);
    static void VriskServerGatekeeperConnection(Text connectionError, Text gameServerURL);
    static void VriskServerErrorEvent(Text status, Text error = {}, Text severity = {});

    // Reports a new live event. Not called at present.
    static void NewEventEvent(Text eventID, int eventDuration);
    // `startDate` in ms since the year 1
    static void VriskServerEventEntered(Text eventName, Text eventID, std::int64_t startDate);
    static void VriskServerEventEffectComplete(Text eventName, Text eventID, Text effectName, Text effectID);
    static void VriskServerEventComplete(Text eventName, Text eventID);
    static void VriskServerEventEffectProgressRace(double goal, double progress, int step, double total, Text eventName,
                                                   Text eventID, Text effectName, Text effectID);
    static void ServerInterstitialShownEvent(Text interstitialName);

    static void ButtonPressedEvent(Text name, bool enabled);
    static void LowFrequencyButtonPressedEvent(Text name, bool enabled);
    static void AdOpportunityEvent(AdFormatType adFormatType, Text rewardedType, Text reward);
    static void AdWatchedEvent(Text adProvider, AdFormatType adFormatType, Text rewardedType, Text reward);
    static void AdFailedEvent(Text adProvider, AdFormatType adFormatType, Text rewardedType, Text reward,
                              Text errorCode, Text errorMessage);
    static void NewsfeedOpenEvent(Text firstArticlePayload, int numArticles, bool alert, bool announcementShown,
                                  Text announcementPayload);

    // Reports a step in a new player's first sessions, such as "Wheel opened". Each `code` is sent only once for each
    // player.
    static void FtueEvent(Text step, Text code, Text phase, int slowdownPercent = 0, bool useRaceID = false);

    static void NewAgeGateDataEvent(Text dialogOption, int numberOfTimesDialogDisplayed);
    static void NotificationSentEvent(int priority, Text name, const engine::DateTime& scheduledTime, Text group,
                                      Text type);
    static void PlayerLoginEvent();
    static void SessionEndedEvent(int totalSeconds);
    static void LoadingTimeEvent(Text type, int time);

    // Returns the names of the open overlays, joined with ", ". The text is valid until the next call.
    static Text GetOverlays();
    static Text GetAdFormatTypeForAnalytics(AdFormatType adFormatType);
};

#include "progress/saves/PropertyStoreCleaner.h"
#include "common/VersionIdentifiers.h"
#include "common/events/EventDispatch.h"
#include "common/messages/PowerUpType.h"
#include "common/saves/PropertyStore.h"
#include "engine/base/StartupTask.h"
#include "engine/text/Strings.h"

namespace {

const StartupTask listen(StartupTask::BeforeFirstScene, [] { Shared<PropertyStoreCleaner>(); });

constexpr std::string_view cleanedBuildProperty = "CleanerID";

// Properties that the game no longer uses. Upper and lower case matter, and * stands for any text.
constexpr std::string_view deprecatedProperties[] = {
    "WOFAmountOfFreeSpinsMissed",
    "WheelOfFortuneFirstTimeSpinAvailable",
    "WheelOfFortuneFirstTimeSpinTrusted",
    "WheelOfFortuneLastFreeSpinDate",
    "WheelOfFortuneKnowAboutYourSpin",
    "WOFCanWatchAdForFreeSpin",
    "RateMeCanShow",
    "RateMeVersion",
    "RateMeTimeTriggered",
    "RateMeTimesShown",
    "LastSeenBundleVersion",
    "numRandomMaps",
    "AverageVriskPowerupsFlag",
    "VriskIncrease",
    "PowerupsXPAwardedFlag",
    "AddPowerupsFromAllCharactersFlag",
    "Notification Manager State Upgrades",
    "PropertyStoreCleanerVersion",
    "CharacterState",
    "Notification Manager State StoreContent",
    "Notification Manager State Generic",
    "Event_CollectibleID_*",
    "Event_*_CollectibleID_*",
    "GCButtonAnalyticsSent_*",
    "EventSystem_CachedConfig_*",
    "TrackAvailableCache_*",
    "RandomMap-*",
    "*CurrencyData",
};

}

PropertyStoreCleaner::PropertyStoreCleaner() {
    // Register with Priority::Highest: old properties must be removed before any system stores a value.
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &PropertyStoreCleaner::CleanUnusedProperties,
                                    EventDispatch::Priority::Highest);
}

void PropertyStoreCleaner::CleanUnusedProperties() {
    const ActiveProperties& active = PropertyStore::GetActiveProperties();
    if (active.GetString(cleanedBuildProperty) == VersionIdentifiers::BundleVersion) return;

    std::vector<std::string> deprecated;
    for (const PropertyStore::Property& property : active.properties)
        if (IsPropertyDeprecated(property.name)) deprecated.push_back(property.name);
    for (const std::string& name : deprecated) PropertyStore::Remove(name);
    PropertyStore::Store(cleanedBuildProperty, VersionIdentifiers::BundleVersion);
}

bool PropertyStoreCleaner::IsPropertyDeprecated(std::string_view name) {
    const auto matches = [&](std::string_view pattern) { return MatchesWildcards(name, pattern); };
    const auto powerUps = EnumerationOf<PowerUpType>().Members();
    return std::ranges::any_of(deprecatedProperties, matches) ||
           std::ranges::any_of(powerUps, matches, &Enumeration::Member::name);
}

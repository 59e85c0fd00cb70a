#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/graphics/assets/Material.h"
#include "menus/builder/BuilderSaveData.h"

class ActiveProperties;
class AnimalFriendBuilder;
class BuilderLocation;
class BuilderPin;

// Owns the pins of one zone's site: which are still to come, on offer or built. It raises "BuilderPinActivated" and
// "BuilderPinCompleted" with the pin, and hands out the happiness. It lives in that zone's builder scene, so there is
// none for most of a run; the static operations read the save and need no scene.
class BuilderPinManager : public MonoSingleton<BuilderPinManager> {
public:
    static std::string GeneratePropertyStoreID(TrackZone zone);
    // An empty record where there is none, or none that can be read.
    static BuilderSaveData RetrieveSaveData(std::string_view propertyStoreID);
    // Pins on offer for which the player has the animals, as of the last save.
    static int GetBuildablePinCountForZone(TrackZone zone, bool affordableOnly);
    static int GetBuildablePinCountForZone(int zoneIndex, bool affordableOnly) {
        return GetBuildablePinCountForZone(TrackZone(zoneIndex), affordableOnly);
    }
    static bool GetBuildAvailable(); // an affordable one, in any available zone

    TrackZone Zone() const { return m_zone; }
    std::span<const Ref<BuilderPin>> Pins() const { return m_builderPins; }
    std::span<const Ref<BuilderPin>> ActivePins() const { return m_activePins; }
    bool IsActive(Ref<BuilderPin> pin) const { return std::ranges::find(m_activePins, pin) != m_activePins.end(); }
    Ref<Material> PreviewMaterial() const { return m_previewMaterial; }
    Ref<Material> ZoneMaterial() const { return m_zoneMaterial; }

    void MarkPinCompleted(BuilderPin& pin); // its place shows it already
    void EnableAdditionalAnimationsForActiveAnimalFriends();
    void DisableAdditionalAnimationsForActiveAnimalFriends();

protected:
    void OnStart() override;

private:
    int ManagerIndex(Ref<BuilderPin> pin) const;
    bool IsPinIndex(int index) const { return index >= 0 && index < std::ssize(m_builderPins); }
    PooledList<Ref<AnimalFriendBuilder>> Residents() const;

    static int GetMaxActivePins();
    void ActivateAllowedFuturePins();
    Ref<BuilderPin> GetBestNextPin() const;
    bool IsLocationOccupied(Ref<BuilderLocation> location) const;
    void ActivatePin(Ref<BuilderPin> pin);
    float AwardHappiness(const BuilderPin& pin) const;

    void LoadGameData();
    bool LoadPinLists(const BuilderSaveData& record);
    void LoadLocation(const LocationBuilderStageSaveData& place);
    Routine PulsePreview();

    void Event_OnGameDataLoaded(const ActiveProperties&) { LoadGameData(); }
    void Event_OnGameDataSaveRequest();
    void Event_OnBuilderPreviewStarted();
    void Event_OnBuilderPreviewEnded() { StopRoutine(m_previewing); }

    // Authored
    TrackZone m_zone = TrackZone::Saltmere;
    std::vector<Ref<BuilderPin>> m_builderPins; // in the order of building; saves know a pin by its place here
    Ref<Material> m_previewMaterial, m_zoneMaterial;

    std::string m_propertyStoreID;
    std::vector<Ref<BuilderLocation>> m_builderLocations; // in the order in which the pins first name them
    std::vector<Ref<BuilderPin>> m_futurePins, m_activePins, m_completedPins;
    bool m_hasLoadedData = false; // a record that does not fit the site is left as it is
    Ref<Running> m_previewing;

    DESCRIBE(BuilderPinManager, MonoSingleton<BuilderPinManager>, m_zone, m_builderPins, m_previewMaterial,
             m_zoneMaterial)
};

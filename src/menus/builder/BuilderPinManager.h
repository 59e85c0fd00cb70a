#pragma once
#include "common/messages/TrackZone.h"
#include "core/systems/MonoSingleton.h"
#include "engine/graphics/assets/Material.h"
#include "progress/zones/SiteProgress.h"

class ActiveProperties;
class AnimalFriendBuilder;
class BuilderLocation;
class BuilderPin;

// Manages the buildings (BuilderPin) of one zone: what is built, and what the player can build next. Lives in the
// builder scene, which is unloaded during a run.
class BuilderPinManager : public MonoSingleton<BuilderPinManager> {
public:
    TrackZone Zone() const { return m_zone; }
    std::span<const Ref<BuilderPin>> Pins() const { return m_builderPins; }
    PooledList<Ref<BuilderPin>> ActivePins() const; // buildings that are offered to the player now
    bool IsActive(Ref<BuilderPin> pin) const { return std::ranges::count(ActivePins(), pin) > 0; }
    Ref<Material> PreviewMaterial() const { return m_previewMaterial; }
    Ref<Material> ZoneMaterial() const { return m_zoneMaterial; }

    void MarkPinCompleted(BuilderPin& pin); // saves that `pin` is built; call BuilderLocation::BuildItem() first
    void EnableAdditionalAnimationsForActiveAnimalFriends();
    void DisableAdditionalAnimationsForActiveAnimalFriends();

protected:
    void OnStart() override;

private:
    PooledList<Ref<AnimalFriendBuilder>> Residents() const;
    int AddLocation(Ref<BuilderLocation> location);
    void ShowWhatIsBuilt();
    void OfferPins();
    float AwardHappiness(const BuilderPin& pin) const;
    Routine PulsePreview();

    void Event_OnGameDataLoaded(const ActiveProperties&);
    void Event_OnGameDataSaveRequest() { m_progress.Save(); }
    void Event_OnBuilderPreviewStarted();
    void Event_OnBuilderPreviewEnded() { StopRoutine(m_previewing); }

    TrackZone m_zone = TrackZone::Saltmere;
    std::vector<Ref<BuilderPin>> m_builderPins; // in building order; saves refer to a pin by its index here
    Ref<Material> m_previewMaterial, m_zoneMaterial;

    // The locations of all pins, without duplicates.
    std::vector<Ref<BuilderLocation>> m_builderLocations;
    SiteProgress m_progress;
    Ref<Running> m_previewing;

    DESCRIBE(BuilderPinManager, MonoSingleton<BuilderPinManager>, m_zone, m_builderPins, m_previewMaterial,
             m_zoneMaterial)
};

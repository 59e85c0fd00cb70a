#pragma once
#include "core/systems/MonoSingleton.h"
#include "engine/graphics/assets/Material.h"
#include "progress/zones/SiteProgress.h"

class ActiveProperties;
class AnimalFriendBuilder;
class BuilderLocation;
class BuilderPin;

// Shows what the player has built on one zone's site, and what he is offered. It raises "BuilderPinActivated" and
// "BuilderPinCompleted" with the pin, and hands out the happiness. It lives in that zone's builder scene, so there is
// none for most of a run.
class BuilderPinManager : public MonoSingleton<BuilderPinManager> {
public:
    TrackZone Zone() const { return m_zone; }
    std::span<const Ref<BuilderPin>> Pins() const { return m_builderPins; }
    PooledList<Ref<BuilderPin>> ActivePins() const; // those on offer
    bool IsActive(Ref<BuilderPin> pin) const { return std::ranges::count(ActivePins(), pin) > 0; }
    Ref<Material> PreviewMaterial() const { return m_previewMaterial; }
    Ref<Material> ZoneMaterial() const { return m_zoneMaterial; }

    void MarkPinCompleted(BuilderPin& pin); // its place shows it already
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

    // Authored
    TrackZone m_zone = TrackZone::Saltmere;
    std::vector<Ref<BuilderPin>> m_builderPins; // in the order of building; saves know a pin by its place here
    Ref<Material> m_previewMaterial, m_zoneMaterial;

    std::vector<Ref<BuilderLocation>> m_builderLocations; // in the order in which the pins first name them
    SiteProgress m_progress;
    Ref<Running> m_previewing;

    DESCRIBE(BuilderPinManager, MonoSingleton<BuilderPinManager>, m_zone, m_builderPins, m_previewMaterial,
             m_zoneMaterial)
};

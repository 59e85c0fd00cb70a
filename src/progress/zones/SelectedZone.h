#pragma once
#include "core/collections/BitFlags32.h"
#include "progress/zones/ZoneIndexMapper.h"
#include "progress/zones/ZoneState.h"

class ActiveProperties;

// Knows the zone that the player has selected for the next run, and the zone of the builder page. Raises
// "CarouselZoneChanged". Lives in the global scene.
class SelectedZone : public MonoSingleton<SelectedZone> {
public:
    static constexpr TrackZone home = ZoneIndexMapper::defaultZone;

    static TrackZone ID() { return NotNull() ? Instance()->m_id : home; }
    static TrackZone SavedCurrentZone() { return Instance()->m_savedID; }
    static TrackZone CurrentBuilderZone() { return Instance()->m_builderID; }
    static bool IsRevealed(TrackZone zone) { return Instance()->m_revealedZonesState.IsIndexSet(int(zone)); }
    static bool IsOpen(TrackZone zone) { return IsRevealed(zone) && ZoneState::IsUnlocked(zone); }

    void SetZoneAsRevealed(TrackZone zone);
    // Selects the zone in which the game starts. Call this after the save and the zones have loaded.
    void ChooseFirst();
    // Selects a zone. If it isn't available, selects the first available one.
    void Select(TrackZone zone);
    // Selects `zone` without raising the event "CarouselZoneChanged". If `zone` isn't available, selects the first
    // available zone and raises the event.
    void SelectQuietly(TrackZone zone);
    // Selects `zone` for the next run. If `zone` is unlocked, selects it for the builder page too.
    void MoveTo(TrackZone zone);

protected:
    void OnCreate() override;

private:
    void Event_MainMenuActive();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    TrackZone m_id = home, m_savedID = home, m_builderID = home;
    bool m_isChosen = false;
    BitFlags32 m_revealedZonesState{1}; // indexed by TrackZone

    DESCRIBE(SelectedZone, MonoSingleton<SelectedZone>)
};

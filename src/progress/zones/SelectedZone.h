#pragma once
#include "core/collections/BitFlags32.h"
#include "progress/zones/ZoneIndexMapper.h"
#include "progress/zones/ZoneState.h"

class ActiveProperties;

// The zone that the player has selected: the builder shows it, and his next run starts there. It also keeps the zone
// that the builder opens with, and those that he has been shown. It raises "CarouselZoneChanged". Lives in the global
// scene.
class SelectedZone : public MonoSingleton<SelectedZone> {
public:
    static constexpr TrackZone home = ZoneIndexMapper::defaultZone;

    static TrackZone ID() { return NotNull() ? Instance()->m_id : home; }
    static TrackZone SavedCurrentZone() { return Instance()->m_savedID; } // as the save had it when it was loaded
    static TrackZone CurrentBuilderZone() { return Instance()->m_builderID; }
    static bool IsRevealed(TrackZone zone) { return Instance()->m_revealedZonesState.IsIndexSet(int(zone)); }
    static bool IsOpen(TrackZone zone) { return IsRevealed(zone) && ZoneState::IsUnlocked(zone); }

    void SetZoneAsRevealed(TrackZone zone);
    void ChooseFirst(); // once the save and the zones are known
    // The first one takes the place of a zone that is not available.
    void Select(TrackZone zone);
    void SelectQuietly(TrackZone zone); // raises the event only then
    void MoveTo(TrackZone zone);        // the player's own choice, with which the builder opens from now on

protected:
    void OnCreate() override;

private:
    void Event_MainMenuActive();
    void Event_OnGameDataLoaded(const ActiveProperties& properties);
    void Event_OnGameDataSaveRequest();

    TrackZone m_id = home, m_savedID = home, m_builderID = home;
    bool m_isChosen = false;
    BitFlags32 m_revealedZonesState{1}; // by zone

    DESCRIBE(SelectedZone, MonoSingleton<SelectedZone>)
};

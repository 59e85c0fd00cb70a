#include "progress/zones/SelectedZone.h"
#include "common/events/LoadEvent.h"
#include "common/saves/PropertyStore.h"
#include "core/collections/EnumUtilities.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/tutorial/FTUEManager.h"

REGISTER_TYPE(SelectedZone);

namespace {

constexpr std::string_view startZoneProperty = "StartZoneIndex", builderZoneProperty = "LastSelectedBuilder",
                           revealedZonesProperty = "RevealedZonesState";

TrackZone ZoneAt(int position) { return ZoneIndexMapper::Instance()->GetMappedZoneIndex(position); }

// Reads a zone by its name. Older saves hold the zone's position in the carousel instead.
TrackZone ReadZone(const std::string& text) {
    if (const std::optional<int> position = ParseNumber<int>(text)) return ZoneAt(*position);
    return EnumUtilities::SafeParse(text, SelectedZone::home);
}

}

void SelectedZone::OnCreate() {
    MonoSingleton::OnCreate();
    LoadEvent::RegisterInterest(this, &SelectedZone::Event_OnGameDataLoaded);
    EventDispatch::RegisterInterest("OnGameDataSaveRequest", this, &SelectedZone::Event_OnGameDataSaveRequest);
    EventDispatch::RegisterInterest("MainMenuActive", this, &SelectedZone::Event_MainMenuActive);
    EventDispatch::RegisterInterest("OnZoneRevealed", this, &SelectedZone::SetZoneAsRevealed);
}

void SelectedZone::ChooseFirst() {
    if (FTUEManager::AllowNormalGameplay() && ZoneState::IsUnlocked(m_savedID)) SelectQuietly(m_savedID);
    else Select(ZoneAt(0));

    const int count = ProgressionManager::GetAvailableZonesCount();
    for (int position = 0; position < count && !ZoneState::Of(m_id).trackAvailable; ++position)
        SelectQuietly(ZoneAt(position));
    m_isChosen = true;
}

void SelectedZone::Select(TrackZone zone) {
    m_id = ProgressionManager::IsZoneAvailable(zone) ? zone : ZoneAt(0);
    EventDispatch::GenerateEvent("CarouselZoneChanged");
}

void SelectedZone::SelectQuietly(TrackZone zone) {
    if (ProgressionManager::IsZoneAvailable(zone)) m_id = zone;
    else Select(zone);
}

void SelectedZone::MoveTo(TrackZone zone) {
    if (ZoneState::IsUnlocked(zone)) m_builderID = zone;
    Select(zone);
}

void SelectedZone::SetZoneAsRevealed(TrackZone zone) {
    m_revealedZonesState.SetIndex(int(zone), true);
    PropertyStore::SaveDelayed();
}

// Makes the builder page show the default zone if the player can't open the zone that was last selected there.
void SelectedZone::Event_MainMenuActive() {
    if (!IsOpen(m_builderID) || !ProgressionManager::IsZoneAvailable(m_builderID)) m_builderID = home;
}

void SelectedZone::Event_OnGameDataLoaded(const ActiveProperties& properties) {
    m_savedID = ReadZone(properties.GetString(startZoneProperty));
    m_builderID = ReadZone(properties.GetString(builderZoneProperty));
    m_revealedZonesState = properties.GetIntWithDefault(revealedZonesProperty, 1);
    m_revealedZonesState.SetIndex(int(home), true); // the default zone is always revealed
}

void SelectedZone::Event_OnGameDataSaveRequest() {
    if (m_isChosen && IsOpen(m_id)) {
        PropertyStore::Store(startZoneProperty, NameOf(m_id));
        PropertyStore::Store(builderZoneProperty, NameOf(m_builderID));
    }
    PropertyStore::Store(revealedZonesProperty, m_revealedZonesState.ToInt());
}

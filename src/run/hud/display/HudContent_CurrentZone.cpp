#include "run/hud/display/HudContent_CurrentZone.h"
#include "common/events/EventDispatch.h"
#include "run/track/generation/TrackGenerator.h"
#include "run/track/zones/TrackDatabaseAccessor.h"

REGISTER_TYPE(HudContent_CurrentZone);

void HudContent_CurrentZone::OnStart() {
    EventDispatch::RegisterInterest("OnNewGameHudShown", this, &HudContent_CurrentZone::Event_OnNewGameHudShown);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &HudContent_CurrentZone::ShowNewZoneText);
}

void HudContent_CurrentZone::Event_OnNewGameHudShown() {
    m_lastZone = -1;
    ShowNewZoneText();
}

void HudContent_CurrentZone::ShowNewZoneText() {
    const int zone = TrackGenerator::Instance()->CurrentZoneIndex();
    if (std::exchange(m_lastZone, zone) == zone) return;
    m_currentZoneName = TrackDatabaseAccessor::GetZoneName(zone);
    m_banner->SetActive(false);
    m_banner->SetActive(true);
}

#include "menus/zones/EventEffectTakeoverZone.h"
#include "common/events/EventDispatch.h"
#include "core/routines/QVCoroutine.h"
#include "menus/zones/ZoneCarouselOverlay.h"
#include "progress/levels/ProgressionManager.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/EventManager.h"
#include "progress/liveevents/effects/EventMoments.h"
#include "progress/zones/SelectedZone.h"
#include "shell/stacks/MenuStack.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectTakeoverZone);

namespace {

Routine WaitUntilZonesMayChange() {
    if (!EventMoments::NoRunIsNear()) co_await Until(&EventMoments::MainMenuIsUp);
}

// Closes the zone, unless a live event needs the zone. A free function, because the routine must go on even after the
// EventEffectTakeoverZone has been destroyed.
Routine WithdrawZone(TrackZone zone) {
    co_await WaitUntilZonesMayChange();
    const auto takeovers = EventManager::GetEffectsOfType<EventEffectTakeoverZone>();
    if (std::ranges::count(takeovers, zone, &EventEffectTakeoverZone::Zone) == 0)
        ProgressionManager::Instance()->SetEventZoneAvailable(zone, false);
}

Routine WithdrawZoneNextFrame(TrackZone zone) {
    co_await NextFrame();
    co_await WithdrawZone(zone);
}

}

TrackZone EventEffectTakeoverZone::Zone() const {
    const TrackZone zone = EffectNetworkData().takeoverZone;
    return NameOf(zone).empty() ? TrackZone::Invalid : zone;
}

bool EventEffectTakeoverZone::CanEventProgressToNextState(EventStatus current, EventStatus) const {
    return current != EventStatus::Ongoing || EventMoments::MainMenuIsUp();
}

void EventEffectTakeoverZone::OnParentEventAction(Event& event, EventActions action) {
    if (action == EventActions::Destroyed) return;
    if (event.Status() != EventStatus::Ongoing) return CloseZone();
    if (Zone() == m_openZone || m_opening) return;
    CloseZone();
    m_opening = StartRoutine(*this, OpenZone(/*reveal=*/action == EventActions::ChangedStatus));
}

void EventEffectTakeoverZone::OnEffectUpdated(EffectUpdateType type) {
    if (type != EffectUpdateType::AboutToBeDestroyed) return;
    StopRoutine(m_opening);
    // This object is about to be destroyed. Close its zone one frame later: until then, WithdrawZone() would find this
    // object and keep the zone open.
    if (m_openZone != TrackZone::Invalid && QVCoroutine::InstanceIsValid())
        QVCoroutine::Start(WithdrawZoneNextFrame(std::exchange(m_openZone, TrackZone::Invalid)));
}

Routine EventEffectTakeoverZone::OpenZone(bool reveal) {
    co_await WaitUntilZonesMayChange();
    if (Zone() == TrackZone::Invalid || ParentEvent()->IsPastItsEnd()) co_return;
    m_openZone = Zone();
    ProgressionManager::Instance()->SetEventZoneAvailable(m_openZone, true);
    if (m_openZone == SelectedZone::SavedCurrentZone()) ZoneCarouselOverlay::SetSelectedZone(m_openZone);
    else if (reveal) EventDispatch::GenerateEvent("TakeoverZoneReveal", m_openZone);
}

void EventEffectTakeoverZone::CloseZone() {
    StopRoutine(m_opening);
    if (m_openZone != TrackZone::Invalid)
        QVCoroutine::Start(WithdrawZone(std::exchange(m_openZone, TrackZone::Invalid)));
}

}

/*
 * Runs one live event from the server's message or its saved JSON to its end. Both ways of
 * initialising lead to Begin, which starts a routine that loads the bundle and then the effects. A
 * later Update finds the effects ready and marks the event initialised; from then on, Update syncs
 * whenever a check is due. A sync moves the status forward step by step, as far as the dates, the
 * clock and the effects allow, then requests a save and plans the next check. Effect actions and
 * clock changes bring the next sync forward through m_syncRequested.
 */
#include "progress/liveevents/Event.h"
#include "common/VersionIdentifiers.h"
#include "common/events/EventDispatch.h"
#include "common/saves/PropertyStore.h"
#include "common/time/TimeValidation.h"
#include "core/json/JSONRecord.h"
#include "core/logging/QVOutput.h"
#include "core/time/TimeUtils.h"
#include "core/time/VersionChecker.h"
#include "progress/liveevents/EffectLoader.h"
#include "progress/liveevents/EventBundle.h"
#include "progress/liveevents/EventSerialisation.h"
#include "services/server/home/EventMessage.h"

namespace ZoltVrisk::Server {
namespace {

using enum EventStatus;

// The order matters: GetNextStatus takes the neighbour to the right as the next status.
constexpr EventStatus EventStatusValues[] = {Scheduled, AboutToStart, Ongoing, Ended, Closed};
constexpr int MaxNumberOfSequentialSyncs = std::size(EventStatusValues);
constexpr double DaysBeforeAutomaticPurgeOfEvent = 60;
constexpr double MaxSyncTimeMinutes = 30, minimumSyncSeconds = 1;

DateTime Now() { return TimeValidation::GetCurrentTimeUtc(); }

EventStatus GetNextStatus(EventStatus status) {
    // Closed is the last entry, so reading the one after it would leave the array. The status must
    // be in the array for the same reason; RestoreStatus replaces unknown saved values.
    return status == Closed ? Closed : std::ranges::find(EventStatusValues, status)[1];
}

void ReportBackwardDates(const EventMessage& message) {
    if (message.StartUtc() < message.EndUtc()) return;
    QVOutput::LogError("Start time is on or after the end time of the event {}. start: {}. end: {}.",
                       message.UniqueId(), ToText(message.StartUtc()), ToText(message.EndUtc()));
}

// Returns null both for empty bytes and for bytes that can't be decoded; only the second is
// logged.
Event::Message DecodeCached(std::string_view bytes) {
    if (bytes.empty()) return {};
    const EventMessage::Checked message = EventMessage::Decode(bytes);
    if (!message) QVOutput::LogError("Unable to load network data from save data with exception: {}.", message.error());
    return message.value_or(nullptr);
}

}

// The constructor and destructor are defined here because m_saved needs the full type
// EventSerialisation, which the header only declares.
Event::Event() = default;
Event::~Event() = default;

// These getters read m_message, so they need an event that has been given its message.
const std::string& Event::UniqueId() const { return m_message->UniqueId(); }
const std::string& Event::EventId() const { return m_message->EventId(); }
DateTime Event::StartUtc() const { return m_message->StartUtc(); }
DateTime Event::EndUtc() const { return m_message->EndUtc(); }
// The end is exclusive and the start inclusive: an event from 10:00 to 12:00 is in its time at
// 10:00 but past its end at 12:00.
bool Event::IsPastItsEnd() const { return EndUtc() <= Now(); }
bool Event::IsInItsTime() const { return StartUtc() <= Now() && !IsPastItsEnd(); }
std::string_view Event::AssetBundleIdentifier() const { return m_bundle ? m_bundle->Identifier() : std::string_view(); }
const std::string& Event::GetNetworkMessageBuffer() const { return m_message->Bytes(); }

// Calls `step` for each effect. If one effect throws, the others still get their call.
template <class Step> void Event::ProcessAllChildEffects(const Step& step) {
    for (std::size_t i = 0; i < m_effects.size(); ++i) {
        try {
            step(*m_effects[i]);
        } catch (...) {
            LogCaught("EventEffect");
        }
    }
}

bool Event::Initialise(Message networkEvent) {
    // Store the message first, because the check below reads its end date.
    m_message = std::move(networkEvent);
    if (IsPastItsEnd()) {
        QVOutput::LogError("New event {} received has already finished. Early out.", UniqueId());
        return false;
    }
    SetStatus(Scheduled);
    Begin();
    return true;
}

bool Event::Initialise(std::string json, std::string_view encodedNetworkData, Message updatedNetworkData) {
    std::optional<EventSerialisation> saved = EventSerialisation::Read(json);
    if (!saved) {
        QVOutput::LogError("Failed to de-serialise json for event.");
        return false;
    }
    // A save without effects has no progress to restore, so the event starts as a new one,
    // provided the server still lists it.
    if (saved->m_serialised.empty()) return updatedNetworkData && Initialise(updatedNetworkData);
    if (!VersionChecker::IsVersionUpToDate(VersionIdentifiers::Version, saved->MinimumRequiredClientVersion())) {
        QVOutput::LogError("Failed to load event from save data. The minimum required version for this event is "
                           "higher than the version of the client.");
        return false;
    }
    m_message = updatedNetworkData ? updatedNetworkData : DecodeCached(encodedNetworkData);
    // RestoreStatus compares the saved status with the message's dates, so m_message must be set
    // by now.
    if (!m_message || !RestoreStatus(*saved, /*isListed=*/bool(updatedNetworkData))) return false;

    m_saved = std::make_unique<EventSerialisation>(*std::move(saved));
    // Keep the text, so that SerialiseEvent can return it as it is while nothing changes.
    m_savedJson = std::move(json);
    // The save had effects. Without this flag, an event whose effects the server has since removed
    // could never become initialised.
    m_hasHadEffects = true;
    Begin();
    return true;
}

bool Event::RestoreStatus(const EventSerialisation& saved, bool isListed) {
    // An unreadable date counts as now, so such an event isn't purged at this load.
    m_lastStatusChangeUtc = TimeUtils::DateTimeFromString(saved.m_lastStatusChangeUtc).value_or(Now());
    if (!isListed && (Now() - m_lastStatusChangeUtc).TotalDays() >= DaysBeforeAutomaticPurgeOfEvent) return false;

    const bool hasEnded = saved.m_status == Ended || saved.m_status == Closed;
    // A saved Ongoing is too early before the start, and a saved Ended before the end. Only listed
    // events are reset for this, because Terminate may have ended an unlisted one ahead of its
    // dates.
    const bool isAheadOfItsDates = Now() < (hasEnded ? EndUtc() : StartUtc());
    const bool isKnown = std::ranges::count(EventStatusValues, saved.m_status);
    // Start again at Scheduled if the saved status is unknown, or was reached too early because of a wrong clock.
    m_status = !isKnown || (isListed && isAheadOfItsDates) ? Scheduled : saved.m_status;
    return m_status != Closed;
}

void Event::Begin() {
    RegisterEventDispatcher();
    ReportBackwardDates(*m_message);
    m_loadAssetBundleData = StartRoutine(*this, LoadEffects());
}

void Event::RegisterEventDispatcher() {
    EventDispatch::RegisterInterest("TrustedTimeChanged", this, &Event::Event_TrustedTimeChanged);
    EventDispatch::RegisterInterest("EventEffectAction", this, &Event::Event_EventEffectAction);
}

// Everything after co_await runs once the bundle has arrived; until then m_isLoaded holds back
// UpdateIsInitialised.
Routine Event::LoadEffects() {
    m_bundle = co_await EventBundle::Load(m_message->AssetBundle());
    m_isLoaded = true;
    Result<Effects> effects =
        m_saved ? EffectLoader::LoadSavedEffects(*this, m_bundle, m_saved->m_serialised, m_message->Effects())
                : EffectLoader::LoadNetworkEffects(*this, m_bundle, m_message->Effects());
    if (effects) co_return CompleteSetup(*std::move(effects));
    QVOutput::LogError(effects.error());
    // Closed keeps the event from ever being initialised by UpdateIsInitialised. No listener is
    // told, as m_initialised is still false.
    SetStatus(Closed);
}

void Event::CompleteSetup(Effects effects) {
    m_effects = std::move(effects);
    m_hasHadEffects |= !m_effects.empty();
}

// An event that has never had effects stays uninitialised until an update brings some. One that
// has lost them all passes, since all_of is true for an empty list.
void Event::UpdateIsInitialised() {
    if (m_initialised || !m_isLoaded || !m_hasHadEffects || m_status == Closed) return;
    if (!IsEventStatusAllowedToActivate(m_status)) return;
    if (std::ranges::all_of(m_effects, &EventEffect::IsInitialised)) ToggleInitialised(true);
}

void Event::ToggleInitialised(bool initialised) {
    m_initialised = initialised;
    if (!initialised) return;
    // Update checks for a due sync right after this, so the status catches up in the same call.
    m_syncRequested = m_hasUnsavedChange = true;
    GenerateEventAction(EventActions::Initialised);
}

void Event::UpdateEvent(Message networkEvent) {
    // Stop a pending update even if the message is the current one. If B is still loading and A,
    // the message in use, comes again, B is out of date.
    StopRoutine(m_networkEventUpdate);
    // Compares pointers, so a separate object with equal contents counts as a new message.
    if (networkEvent == m_message) return;
    if (m_isLoaded) {
        m_networkEventUpdate = StartRoutine(*this, ApplyNetworkUpdate(std::move(networkEvent)));
        return;
    }
    // Stop loading the old message's bundle, which may never arrive, and start again with the new message.
    StopRoutine(m_loadAssetBundleData);
    m_message = std::move(networkEvent);
    Begin();
}

// The message is passed by value, so the coroutine keeps its own copy while it waits. The old
// message and effects stay in use until the new bundle has arrived.
Routine Event::ApplyNetworkUpdate(Message networkEvent) {
    m_bundle = co_await EventBundle::Load(networkEvent->AssetBundle());
    // While this is false, Event_EventEffectAction ignores whatever the effects raise during their
    // update. Setting it to true again raises Initialised once more and requests a sync against
    // the new dates.
    m_initialised = false;
    m_message = networkEvent;
    ReportBackwardDates(*m_message);
    EffectLoader::UpdateEffects(m_effects, m_bundle, m_message->Effects(), *this);
    m_hasHadEffects |= !m_effects.empty();
    // Update m_initialised now: while it is false, the game doesn't find the event's effects.
    UpdateIsInitialised();
}

void Event::Terminate() {
    StopRoutine(m_networkEventUpdate);
    // An event that hasn't begun closes at once. One that has begun goes to Ended, where its
    // effects can still delay Closed through CanEventProgressToNextState.
    if (m_status == Scheduled) SetStatus(Closed);
    else if (m_status == AboutToStart || m_status == Ongoing) SetStatus(Ended);
    m_syncRequested = true;
}

void Event::Destroy() {
    // Stop the routines and leave the dispatcher first, so that neither can call into the event
    // while its effects shut down. The effects remain in m_effects and still receive the Destroyed
    // action after AboutToBeDestroyed.
    StopRoutines(*this);
    EventDispatch::UnregisterAllInterest(this);
    m_initialised = m_isLoaded = false;
    ProcessAllChildEffects([](EventEffect& effect) { effect.AboutToBeDestroyed(); });
    GenerateEventAction(EventActions::Destroyed);
}

void Event::Update() {
    // Effects go first, because this call may be the one that makes them ready.
    ProcessAllChildEffects([](EventEffect& effect) { effect.Update(); });
    UpdateIsInitialised();
    if (m_initialised && IsSyncDue()) SyncEvent();
}

// True if the event must now check whether its status changes: at m_nextSyncTime, or earlier after a request.
bool Event::IsSyncDue() const {
    const TimeSpan left = m_nextSyncTime - Now();
    // If the next check is more than MaxSyncTimeMinutes away, the clock has been set back, so check now.
    return m_syncRequested || left <= TimeSpan() || left.TotalMinutes() > MaxSyncTimeMinutes;
}

void Event::SyncEvent() {
    int passes = 0;
    do {
        // Clear the request before the step, so that a request raised by a status change is
        // noticed and gets another pass.
        m_syncRequested = false;
        SyncEventStatus();
    } while (m_syncRequested && ++passes < MaxNumberOfSequentialSyncs);
    // Drop a request that is still open after the last pass, or the next Update would start the
    // same loop again.
    if (std::exchange(m_syncRequested, false))
        QVOutput::LogError("Reached the limit ({}) of Sync requests. Not processing any more.", passes);

    if (std::exchange(m_hasUnsavedChange, false)) PropertyStore::SaveDelayed();
    ScheduleNextSync();
}

// One call can take several steps. An event from 10:00 to 12:00 that is still Scheduled at 13:00
// passes through AboutToStart and Ongoing to Ended if its effects agree, and listeners hear of
// each step.
void Event::SyncEventStatus() {
    while (m_status != Closed && MayStepTo(GetNextStatus(m_status))) SetStatus(GetNextStatus(m_status));
}

bool Event::MayStepTo(EventStatus next) const {
    // Scheduled and AboutToStart wait for the start and Ongoing for the end. Ended has no date to
    // wait for, so only the effects can hold it.
    if (m_status != Ended && Now() < (m_status == Ongoing ? EndUtc() : StartUtc())) return false;
    if (!IsEventStatusAllowedToActivate(next)) return false;
    try {
        // Any single effect can hold the event back. One that throws counts as a refusal, and the
        // step is tried again at a later sync.
        return std::ranges::all_of(
            m_effects, [&](const auto& effect) { return effect->CanEventProgressToNextState(m_status, next); });
    } catch (...) {
        LogCaught("EventEffect");
        return false;
    }
}

// Only the step to AboutToStart can need trusted time; later steps don't ask again.
bool Event::IsEventStatusAllowedToActivate(EventStatus status) const {
    return status != AboutToStart || !m_message->IsOnlineToStart() || TimeValidation::TrustedTime();
}

void Event::ScheduleNextSync() {
    // For Ended the wait is zero, which the clamp raises to one second, so the effects are asked
    // about closing every second or so.
    const DateTime boundary = m_status == Scheduled ? StartUtc() : m_status == Ended ? Now() : EndUtc();
    // Rounding up keeps the check from falling just before the boundary: 90.2 seconds become 91. A
    // start three hours away is cut to 1800 seconds, so the event looks again after half an hour.
    const double seconds = std::ceil((boundary - Now()).TotalSeconds());
    m_nextSyncTime = Now().AddSeconds(std::clamp(seconds, minimumSyncSeconds, MaxSyncTimeMinutes * 60));
}

// Sets the status without checking dates or order; those rules are in MayStepTo. Before
// initialisation the change is recorded but not announced.
void Event::SetStatus(EventStatus status) {
    m_status = status;
    m_lastStatusChangeUtc = Now();
    m_hasUnsavedChange = true;
    if (m_initialised) GenerateEventAction(EventActions::ChangedStatus);
}

// Notifies the event's own effects first, because other listeners may need values that the effects set, such as store
// ids.
void Event::GenerateEventAction(EventActions action) {
    ProcessAllChildEffects([&](EventEffect& effect) { effect.OnParentEventAction(*this, action); });
    EventDispatch::GenerateEventGuarded("EventAction", *this, action);
}

void Event::Event_EventEffectAction(EventEffect& sender, EventEffect::EffectActions action) {
    // Effects of other events raise the same action, so ignore those that aren't part of this
    // event.
    if (!m_initialised || sender.ParentEvent() != *this) return;
    m_syncRequested = m_hasUnsavedChange = true;
    ProcessAllChildEffects([&](EventEffect& effect) {
        if (&effect != &sender) effect.OnSiblingEffectAction(sender, action);
    });
}

// A corrected clock can carry the event past a date or permit an online start. The check itself
// waits for the next Update.
void Event::Event_TrustedTimeChanged() { m_syncRequested = true; }

// Returns the event as JSON. Writes the text again only if something has changed.
const std::string& Event::SerialiseEvent() {
    if (!m_saved) m_saved = std::make_unique<EventSerialisation>();
    // Clearing m_savedJson marks the text as out of date; each comparison below does the same when
    // it finds a difference.
    if (m_saved->SetStatus(m_status, m_lastStatusChangeUtc)) m_savedJson.clear();
    if (m_saved->m_serialised.size() != m_effects.size()) m_savedJson.clear();
    // Records match effects by position, so there must be exactly one for each before the loop.
    m_saved->m_serialised.resize(m_effects.size());
    for (std::size_t i = 0; i < m_effects.size(); ++i)
        if (EffectLoader::UpdateSaveData(m_saved->m_serialised[i], *m_effects[i])) m_savedJson.clear();
    if (!m_savedJson.empty()) return m_savedJson;

    m_saved->m_minimumRequiredClientVersion = m_message->MinimumClientVersion();
    JSONRecord::WriteInto(m_savedJson, *m_saved);
    return m_savedJson;
}

}

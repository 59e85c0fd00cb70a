#pragma once
#include "engine/text/Date.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

class EventMessage;
struct EventSerialisation;

// A live event, planned by the server. Its EventEffects change the game while the event runs. Raises "EventAction" when
// the event is initialised, changes its status or is destroyed. Owned by the EventManager.
class Event : public Tracked {
public:
    using EventActions = Server::EventActions;
    using Message = std::shared_ptr<const EventMessage>;
    using Effects = std::vector<std::unique_ptr<EventEffect>>;

    Event();
    ~Event() override;

    const std::string& UniqueId() const;
    const std::string& EventId() const;
    EventStatus Status() const { return m_status; }
    DateTime StartUtc() const;
    DateTime EndUtc() const; // DateTime::Max() for an event without an end
    bool IsPastItsEnd() const;
    // True if the current time is between StartUtc() and EndUtc(). Can be false although the event's status is Ongoing,
    // if the clock has been set back.
    bool IsInItsTime() const;
    // True once the bundle and all EventEffects are ready. The live event doesn't change the game before that.
    bool Initialised() const { return m_initialised; }
    DateTime NextSyncTime() const { return m_nextSyncTime; }
    std::string_view AssetBundleIdentifier() const;
    bool AssetBundleIsLoaded() const { return m_isLoaded; }
    const Effects& GetAllEffects() const { return m_effects; }

    // Sets up a new event from the server's message. Returns false if the event can't be used.
    bool Initialise(Message networkEvent);
    // Restores a saved event. Uses the server's new message `updatedNetworkData` or, if that is null, the saved
    // message. Returns false if the event can't be used.
    bool Initialise(std::string json, std::string_view encodedNetworkData, Message updatedNetworkData);
    void UpdateEvent(Message networkEvent);
    void Terminate(); // ends the event early; called when the server no longer lists the event
    void Update();
    void Destroy();
    const std::string& SerialiseEvent();
    const std::string& GetNetworkMessageBuffer() const;

    // SetStatus, CompleteSetup and ToggleInitialised are public because tests use them to build an event by hand.
    void SetStatus(EventStatus status);
    void CompleteSetup(Effects effects);
    void ToggleInitialised(bool initialised);

private:
    bool RestoreStatus(const EventSerialisation& saved, bool isListed);
    void Begin();
    void RegisterEventDispatcher();
    Routine LoadEffects();
    Routine ApplyNetworkUpdate(Message networkEvent);
    void UpdateIsInitialised();

    bool IsSyncDue() const;
    void SyncEvent();
    void SyncEventStatus();
    bool MayStepTo(EventStatus next) const;
    bool IsEventStatusAllowedToActivate(EventStatus status) const;
    void ScheduleNextSync();

    void GenerateEventAction(EventActions action);
    template <class Step> void ProcessAllChildEffects(const Step& step);
    void Event_EventEffectAction(EventEffect& sender, EventEffect::EffectActions action);
    void Event_TrustedTimeChanged();

    Message m_message;
    EventBundleHold m_bundle;
    Effects m_effects;
    Ref<Running> m_loadAssetBundleData, m_networkEventUpdate;
    bool m_isLoaded = false, m_hasHadEffects = false, m_initialised = false;

    EventStatus m_status = EventStatus::Closed;
    DateTime m_lastStatusChangeUtc, m_nextSyncTime = DateTime::UnixEpoch();
    bool m_syncRequested = false, m_hasUnsavedChange = false;

    // The event's saved form. Null for a new event that hasn't been saved yet.
    std::unique_ptr<EventSerialisation> m_saved;
    // m_saved as JSON. Empty if m_saved has changed since the JSON was written.
    std::string m_savedJson;
};

}

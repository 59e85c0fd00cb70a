#pragma once
#include "engine/text/Date.h"
#include "progress/liveevents/EventEffect.h"

namespace ZoltVrisk::Server {

class EventMessage;
struct EventSerialisation;

// A live event: it loads its bundle, makes its effects, and steps from Scheduled to Closed by the trusted clock, as far
// as they let it. It raises "EventAction" with itself and one of the EventActions. The EventManager owns it.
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
    DateTime EndUtc() const; // the last moment for an event without an end
    bool IsPastItsEnd() const;
    // By its dates. A clock that was set back leaves one in force that is yet to begin.
    bool IsInItsTime() const;
    // Its bundle and all its effects are ready. Until then it stands still, and the game does not see it.
    bool Initialised() const { return m_initialised; }
    bool HasEarnings() const { return std::ranges::any_of(m_effects, &EventEffect::HasEarnings); }
    DateTime NextSyncTime() const { return m_nextSyncTime; }
    std::string_view AssetBundleIdentifier() const;
    bool AssetBundleIsLoaded() const { return m_isLoaded; }
    const Effects& GetAllEffects() const { return m_effects; }

    // For the manager. An event whose initialisation answers false is not kept.
    bool Initialise(Message networkEvent);
    // From its saved text, with the message of the login if that lists it, or else with the cached bytes.
    bool Initialise(std::string json, std::string_view encodedNetworkData, Message updatedNetworkData);
    void UpdateEvent(Message networkEvent);
    void Terminate(); // the server no longer lists it
    void Update();
    void Destroy();
    const std::string& SerialiseEvent();
    const std::string& GetNetworkMessageBuffer() const;

    // The steps of its start, by which a test also makes one by hand.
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

    // As it was last read or written.
    std::unique_ptr<EventSerialisation> m_saved;
    std::string m_savedJson;
};

}

#pragma once
#include "common/messages/EventStatus.h"
#include "common/messages/Message.h"
#include "core/Engine.h"

using GameServerAPI::EventStatus;

namespace ZoltVrisk::Server {

class Event;
class EventBundle;
class EventData;

// Keeps an event's bundle loaded. Held by the event, by its open or queued dialogs, and by runs.
using EventBundleHold = std::shared_ptr<const EventBundle>;

// What has happened to a live event. Listeners of "EventAction" get this value as their second parameter.
ENUMERATION(EventActions, Initialised, Destroyed, ChangedStatus)

// One thing that a live event does to the game, such as placing cards on the track. The event may delete it at any
// login, so keep only a Ref to it. Concrete effects derive from NetworkEventEffect.
class EventEffect : public Tracked {
public:
    // What has happened to the effect. Listeners of "EventEffectAction" get this value as their second parameter.
    ENUMERATION(EffectActions, Updated, Completed)
    ENUMERATION(EffectUpdateType, InitialisedNew, InitialisedFromSaveData, NewDataReceived, AboutToBeDestroyed)

    Ref<Event> ParentEvent() const { return m_parentEvent; }
    const std::string& EventUniqueId() const;
    const std::string& EventID() const;
    const std::string& InstanceId() const { return m_instanceId; }
    const AnyMessage& NetworkMessage() const { return m_message; }
    std::string FullClassName() const; // "ZoltVrisk.Server.EventEffectTrackCards"

    Ref<const EventData> AssetBundleData() const;
    // Returns an empty shared_ptr if the live event has no asset bundle.
    const EventBundleHold& BundleHold() const { return m_bundle; }

    // True once this EventEffect is ready. A live event can't begin until all its EventEffects are ready.
    virtual bool IsInitialised() const { return true; }
    virtual bool IsActive(EventStatus status) const { return status == EventStatus::Ongoing; }
    // Return false to keep the event in its current status. Call NotifyEffectUpdate as soon as the event may go on.
    virtual bool CanEventProgressToNextState(EventStatus /*current*/, EventStatus /*next*/) const { return true; }
    bool IsCompleted() const { return m_isCompleted; }

    // Call this when the effect's progress changes. The event is then saved, and checks whether it can change its
    // status.
    void NotifyEffectUpdate();
    // Marks the effect as completed, which can't be undone. Does nothing if it is completed already.
    void NotifyEffectCompleted();

    // Gives the player the unpaid rewards of an event that no longer runs, and marks them as paid in `progress`.
    // Returns false if nothing was due.
    virtual bool PayFromSave(std::string& /*progress*/) const { return false; }

    // Initialises the effect for a new event. If this throws, the effect isn't used.
    void InitialiseNewInstance(Event& parent, std::string instanceId, EventBundleHold bundle, AnyMessage message);
    // Initialises the effect for a saved event. If this throws, the effect isn't used.
    void InitialiseFromSaveData(Event& parent, std::string instanceId, EventBundleHold bundle, AnyMessage message,
                                std::string progress, bool completed);
    void UpdateEventEffectData(EventBundleHold bundle, AnyMessage message);
    void AboutToBeDestroyed() { OnEffectUpdated(EffectUpdateType::AboutToBeDestroyed); }
    std::string GetProgressToSerialise() { return SerialiseEffectProgress(); }

    // Called when this effect's live event is initialised (again after every login), changes its status or is
    // destroyed.
    virtual void OnParentEventAction(Event& /*event*/, EventActions /*action*/) {}
    virtual void OnSiblingEffectAction(EventEffect& /*sibling*/, EffectActions /*action*/) {}
    virtual void Update() {} // called ten times a second

protected:
    virtual void OnEffectUpdated(EffectUpdateType /*type*/) {}
    // Returns the effect's progress as text for the save. After the next start of the game, ProgressData returns this
    // text.
    virtual std::string SerialiseEffectProgress() { return {}; }
    const std::string& ProgressData() const { return m_progressData; }

private:
    Ref<Event> m_parentEvent;
    std::string m_instanceId;
    EventBundleHold m_bundle;
    AnyMessage m_message;
    std::string m_progressData;
    bool m_isCompleted = false;
};

// Base class for an effect that is created from messages of type T. Register the effect with REGISTER_EFFECT, in
// EffectLoader.h.
template <class T> class NetworkEventEffect : public EventEffect {
public:
    using Message = T;

    // Returns the server's message for this effect. All required fields of the message have values.
    const Message& EffectNetworkData() const { return *NetworkMessage().template As<Message>(); }
};

}

using ZoltVrisk::Server::Event;
using ZoltVrisk::Server::EventBundleHold;
using ZoltVrisk::Server::EventEffect;

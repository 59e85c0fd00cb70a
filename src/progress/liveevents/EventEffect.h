#pragma once
#include "common/messages/Enumerations.h"
#include "common/messages/Message.h"
#include "core/Engine.h"

using GameServerAPI::EventStatus;

namespace ZoltVrisk::Server {

class Event;
class EventBundle;
class EventData;

// An event's bundle stays loaded while anybody has one of these: the event, a dialog that is open or queued, a run.
using EventBundleHold = std::shared_ptr<const EventBundle>;

// What an event tells of itself; others know it as Event::EventActions.
ENUMERATION(EventActions, Initialised, Destroyed, ChangedStatus)

// One thing that a live event does to the game. It raises "EventEffectAction" with itself and one of the EffectActions.
// Its event owns it, and a login may drop it at any time: others hold a Ref. A kind derives from NetworkEventEffect.
class EventEffect : public Tracked {
public:
    ENUMERATION(EffectActions, Updated, Completed)
    ENUMERATION(EffectUpdateType, InitialisedNew, InitialisedFromSaveData, NewDataReceived, AboutToBeDestroyed)

    Ref<Event> ParentEvent() const { return m_parentEvent; }
    const std::string& EventUniqueId() const;
    const std::string& EventID() const;
    const std::string& InstanceId() const { return m_instanceId; }
    const AnyMessage& NetworkMessage() const { return m_message; }
    std::string FullClassName() const; // "ZoltVrisk.Server.EventEffectTrackCards"

    // Both are none for an event without a bundle.
    Ref<const EventData> AssetBundleData() const;
    const EventBundleHold& BundleHold() const { return m_bundle; }

    // The event waits for all its effects.
    virtual bool IsInitialised() const { return true; }
    virtual bool IsActive(EventStatus status) const { return status == EventStatus::Ongoing; }
    // One that holds its event in AboutToStart must notify an update when it lets go. Elsewhere it is asked every
    // second once the time has come.
    virtual bool CanEventProgressToNextState(EventStatus /*current*/, EventStatus /*next*/) const { return true; }
    bool IsCompleted() const { return m_isCompleted; }
    // Whether the player has earned something that he would miss on his next device.
    virtual bool HasEarnings() const { return false; }

    // Either makes the event save, and try its next step. Completion is for good, and is told once.
    void NotifyEffectUpdate();
    void NotifyEffectCompleted();

    // Gives the player what a saved effect owes him although its event has gone, and notes that in its progress. False
    // if it owes nothing.
    virtual bool PayFromSave(std::string& /*progress*/) const { return false; }

    // For its event, and the EffectLoader. A failure while it is set up refuses the event.
    void InitialiseNewInstance(Event& parent, std::string instanceId, EventBundleHold bundle, AnyMessage message);
    void InitialiseFromSaveData(Event& parent, std::string instanceId, EventBundleHold bundle, AnyMessage message,
                                std::string progress, bool completed);
    void UpdateEventEffectData(EventBundleHold bundle, AnyMessage message);
    void AboutToBeDestroyed() { OnEffectUpdated(EffectUpdateType::AboutToBeDestroyed); }
    std::string GetProgressToSerialise() { return SerialiseEffectProgress(); }

    // Before anybody else hears of it. Initialised comes again after every login.
    virtual void OnParentEventAction(Event& /*event*/, EventActions /*action*/) {}
    virtual void OnSiblingEffectAction(EventEffect& /*sibling*/, EffectActions /*action*/) {}
    virtual void Update() {} // ten times a second

protected:
    virtual void OnEffectUpdated(EffectUpdateType /*type*/) {}
    // The text comes back as ProgressData after the next start.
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

// The base of the kind that is made from a message of this class. REGISTER_EFFECT, in EffectLoader.h, makes it known.
template <class T> class NetworkEventEffect : public EventEffect {
public:
    using Message = T;

    // Its required fields are present.
    const Message& EffectNetworkData() const { return *NetworkMessage().template As<Message>(); }
};

}

using ZoltVrisk::Server::Event;
using ZoltVrisk::Server::EventBundleHold;
using ZoltVrisk::Server::EventEffect;

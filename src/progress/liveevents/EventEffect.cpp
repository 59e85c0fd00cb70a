#include "progress/liveevents/EventEffect.h"
#include "common/events/EventDispatch.h"
#include "common/messages/MessageType.h"
#include "progress/liveevents/Event.h"
#include "progress/liveevents/EventBundle.h"

namespace ZoltVrisk::Server {

const std::string& EventEffect::EventUniqueId() const { return m_parentEvent->UniqueId(); }
const std::string& EventEffect::EventID() const { return m_parentEvent->EventId(); }

std::string EventEffect::FullClassName() const {
    const std::string& base = FullName<EventEffect>();
    // Combine the namespace of `base` with the name of the message, for example to
    // "ZoltVrisk.Server.EventEffectTrackCards".
    return m_message ? base.substr(0, base.rfind('.') + 1).append(m_message.GetType()->Name()) : base;
}

Ref<const EventData> EventEffect::AssetBundleData() const { return m_bundle ? m_bundle->Data() : nullptr; }

void EventEffect::NotifyEffectUpdate() {
    EventDispatch::GenerateEventGuarded("EventEffectAction", *this, EffectActions::Updated);
}

void EventEffect::NotifyEffectCompleted() {
    if (std::exchange(m_isCompleted, true)) return;
    EventDispatch::GenerateEventGuarded("EventEffectAction", *this, EffectActions::Completed);
}

void EventEffect::InitialiseNewInstance(Event& parent, std::string instanceId, EventBundleHold bundle,
                                        AnyMessage message) {
    m_parentEvent = parent;
    m_instanceId = std::move(instanceId);
    m_bundle = std::move(bundle);
    m_message = std::move(message);
    OnEffectUpdated(EffectUpdateType::InitialisedNew);
}

void EventEffect::InitialiseFromSaveData(Event& parent, std::string instanceId, EventBundleHold bundle,
                                         AnyMessage message, std::string progress, bool completed) {
    m_parentEvent = parent;
    m_instanceId = std::move(instanceId);
    m_bundle = std::move(bundle);
    m_message = std::move(message);
    m_progressData = std::move(progress);
    m_isCompleted = completed;
    OnEffectUpdated(EffectUpdateType::InitialisedFromSaveData);
}

// Keeps the old bundle and message until OnEffectUpdated returns, because the effect may still use parts of them.
void EventEffect::UpdateEventEffectData(EventBundleHold bundle, AnyMessage message) {
    std::swap(m_bundle, bundle);
    std::swap(m_message, message);
    OnEffectUpdated(EffectUpdateType::NewDataReceived);
}

}

#include "menus/liveevents/effects/EventEffectNewsfeedAnnouncement.h"
#include "progress/liveevents/EffectLoader.h"
#include "services/tuning/conditions/ConditionalHandler.h"

namespace ZoltVrisk::Server {

REGISTER_EFFECT(EventEffectNewsfeedAnnouncement);

EventEffectNewsfeedAnnouncement::EventEffectNewsfeedAnnouncement() = default;
EventEffectNewsfeedAnnouncement::~EventEffectNewsfeedAnnouncement() = default;

void EventEffectNewsfeedAnnouncement::OnEffectUpdated(EffectUpdateType type) {
    if (const auto old = std::move(m_announcementDisplayConditions)) old->Shutdown();
    const auto& conditions = EffectNetworkData().displayConditions;
    if (type == EffectUpdateType::AboutToBeDestroyed || !conditions) return;
    m_announcementDisplayConditions =
        std::make_unique<ConditionalHandler>(*conditions, "newsfeedAnnouncement" + EventUniqueId() + InstanceId());
}

bool EventEffectNewsfeedAnnouncement::EvaluateDisplayConditions() {
    return m_announcementDisplayConditions && m_announcementDisplayConditions->Evaluate();
}

}

#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

class ConditionalHandler;

namespace ZoltVrisk::Server {

// A line that pops out of the newsfeed's button, as often as its conditions allow.
class EventEffectNewsfeedAnnouncement : public NetworkEventEffect<GameServerAPI::EventEffectNewsfeedAnnouncement> {
public:
    EventEffectNewsfeedAnnouncement();
    ~EventEffectNewsfeedAnnouncement() override;

    std::string AnnouncementLocId() const { return EffectNetworkData().announcementLocID.value_or(""); }
    float AnnouncementPopoutTime() const { return EffectNetworkData().popoutTime; }
    bool EvaluateDisplayConditions(); // each call counts as a showing

private:
    void OnEffectUpdated(EffectUpdateType type) override;

    std::unique_ptr<ConditionalHandler> m_announcementDisplayConditions;
};

}

using ZoltVrisk::Server::EventEffectNewsfeedAnnouncement;

#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventEffect.h"

class ConditionalHandler;

namespace ZoltVrisk::Server {

// A line of text that slides out of the newsfeed button. The server sets the conditions for when and how often this
// happens.
class EventEffectNewsfeedAnnouncement : public NetworkEventEffect<GameServerAPI::EventEffectNewsfeedAnnouncement> {
public:
    EventEffectNewsfeedAnnouncement();
    ~EventEffectNewsfeedAnnouncement() override;

    std::string AnnouncementLocId() const { return EffectNetworkData().announcementLocID.value_or(""); }
    float AnnouncementPopoutTime() const { return EffectNetworkData().popoutTime; }
    // Call this only when the text is about to be shown, because some conditions count the calls.
    bool EvaluateDisplayConditions();

private:
    void OnEffectUpdated(EffectUpdateType type) override;

    std::unique_ptr<ConditionalHandler> m_announcementDisplayConditions;
};

}

using ZoltVrisk::Server::EventEffectNewsfeedAnnouncement;

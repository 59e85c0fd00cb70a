#pragma once
#include "common/messages/schema/MenuEffectMessages.h"
#include "progress/liveevents/EventEffect.h"
#include "shell/stacks/MenuEnums.h"

namespace ZoltVrisk::Server {

// A dialog that a live event shows once, on a certain page and while the event has a certain status, such as Ended. The
// event keeps this status until the player has seen the dialog.
class EventEffectInterstitial : public NetworkEventEffect<GameServerAPI::EventEffectInterstitial> {
public:
    MenuEnums MenuLocation() const { return m_menuLocation; }
    const std::string& MenuLocationString() const { return *EffectNetworkData().menuLocation; }
    const std::string& UniqueId() const { return *EffectNetworkData().uniqueId; }
    EventStatus TriggerStatus() const { return EffectNetworkData().triggerStatus; }
    int Priority() const { return EffectNetworkData().priority; }
    void Show();

    bool IsInitialised() const override { return bool(m_dialogParameters); }
    bool IsActive(EventStatus status) const override { return status == TriggerStatus(); }
    bool CanEventProgressToNextState(EventStatus current, EventStatus) const override;

protected:
    void OnEffectUpdated(EffectUpdateType type) override;

private:
    Ref<Object> FindTemplate() const;

    MenuEnums m_menuLocation = MenuEnums::none;
    Ref<Object> m_dialogParameters;
    bool m_isLate = false; // the dialog was shown after the event's end
};

}

using ZoltVrisk::Server::EventEffectInterstitial;

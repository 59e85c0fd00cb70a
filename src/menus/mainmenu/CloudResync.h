#pragma once
#include "core/Engine.h"

// Loads the cloud save again when another player has signed in to the game services. Waits until the main menu is
// shown. Lives on the main menu's root object.
class CloudResync : public Component {
public:
    ENUMERATION(SynchroniseCloud, MinimumDelayBetweenRefresh, InstantSynchronise)

    static constexpr double MinSyncDelay = 15;

    Routine ResyncCloud(SynchroniseCloud style);

protected:
    void OnStart() override;

private:
    void Event_OnSocialUserIdChanged() { StartRoutine(ResyncCloud(SynchroniseCloud::InstantSynchronise)); }
    void Event_MainMenuActive() { m_lastSyncTime = MinSyncDelay; }

    double m_lastSyncTime = MinSyncDelay;
    bool m_resyncCloudActive = false;

    DESCRIBE(CloudResync, Component)
};

#pragma once
#include "core/Engine.h"

// Fetches the cloud save anew when another player has signed in to the game services. Stands on the main menu's root,
// and waits until the player is there.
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

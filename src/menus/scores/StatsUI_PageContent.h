#pragma once

#include "engine/text/TimeSpan.h"
#include "shell/stacks/MenuRoot.h"
#include <string>

// The page with the player's records and totals. Updates the played time while it is shown.
class StatsUI_PageContent : public MenuRoot {
public:
    static std::string PlayedTimeText(TimeSpan played);

protected:
    void OnCreate() override;
    void BeforeShow(const std::any&) override { Refresh(); }
    void AfterShow(const std::any&) override { StartWhileShown(FollowPlayedTime()); }

private:
    void Refresh();
    void RefreshUI();
    void SetPlayedTime();
    Routine FollowPlayedTime();

    // Bindings in the content files can read these.
    std::string m_bestScore, m_bestRunDistance, m_bestRingsBanked, m_bestRingStreaks, m_bestEnemiesKilled,
        m_bestEnemyCombo;
    std::string m_totalTimePlayed, m_totalRuns, m_totalRingsCollected, m_totalDistance;
    int m_totalXP = 0;

    DESCRIBE(StatsUI_PageContent, MenuRoot, m_bestScore, m_bestRunDistance, m_bestRingsBanked, m_bestRingStreaks,
             m_bestEnemiesKilled, m_bestEnemyCombo, m_totalTimePlayed, m_totalRuns, m_totalRingsCollected,
             m_totalDistance, m_totalXP)
};

#pragma once
#include "core/Engine.h"

// Decides what happens after the runner's death: offers a revive, returns the runner to the track, or ends the run and
// opens the results. Owned by the GameState.
class GameOverState : public Tracked {
public:
    // `continueCost` contains the prices of the revives in a run, in revive tokens. Obsolete, because players no longer
    // have revive tokens.
    explicit GameOverState(std::vector<int> continueCost);

    bool IsEndingRun() const { return m_isEndingRun; } // true while the transition from the run to the results plays
    void TriggerGameOver(bool allowRespawn);
    int GetCurrentContinueCost() const;
    void PromptToContinue();
    void ContinueGame(bool freeRevive, bool adRevive);
    void EndGame();

private:
    Routine EndRun();

    void Event_OnNewGameStarted();
    void Event_VideoReviveRequested(bool failed);
    void Event_OnContinueGameOk(bool freeRevive);
    void Event_OnContinueGameCancel();

    std::vector<int> m_continueCost;
    int m_currentContinueCost = 0; // number of paid revives in this run; selects the next price in m_continueCost
    bool m_VideoReviveRequested = false, m_isEndingRun = false;
};

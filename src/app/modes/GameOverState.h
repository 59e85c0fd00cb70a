#pragma once
#include "core/Engine.h"

// Decides what follows the runner's death: the offer of the run's Revives, his return to the track, or the end of the
// run and the way to its results. The GameState owns it.
class GameOverState : public Tracked {
public:
    // The price of each paid revive of a run in revive tokens; the last one counts for all further revives. Only older
    // saves have such tokens. The price in star rings is up to the Revives.
    explicit GameOverState(std::vector<int> continueCost);

    bool IsEndingRun() const { return m_isEndingRun; } // until its pages come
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
    int m_currentContinueCost = 0; // paid revives in this run
    bool m_VideoReviveRequested = false, m_isEndingRun = false;
};

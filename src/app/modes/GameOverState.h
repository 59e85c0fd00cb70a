#pragma once
#include "core/Engine.h"

// Decides what follows the runner's death: the offer of a revive, the revive and its price, or the end of the run and
// the way to its results. The GameState owns it.
class GameOverState : public Tracked {
public:
    // In revive tokens, which only older saves still have, for each paid revive of a run; the last price holds for all
    // further ones. What a revive costs in star rings is up to the Revives.
    explicit GameOverState(std::vector<int> continueCost);

    // A dead runner asks in every frame: while the run is being ended, nothing happens.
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

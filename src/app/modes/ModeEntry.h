#pragma once
#include "common/AppModes.h"

class GamePause;

// Enters the next mode, at once or at the end of a reset, and announces it: "StartGameState", and "OnNewGameStarted" if
// a run begins with it. The whole game relies on the order of these events. The GameState owns it.
class ModeEntry : public Tracked {
public:
    explicit ModeEntry(const GamePause& pause) : m_pause(pause) {}

    void StartMode(AppMode mode);
    void Enter(bool startsRun);
    bool IsWaiting() const { return m_isWaiting; } // for the player to take the rewards of ended events
    void ReturnHome();

private:
    void Complete();
    Routine OpenMainMenu();

    const GamePause& m_pause;
    AppModes::State& m_modes = Shared<AppModes::State>();
    bool m_startsRun = false, m_isWaiting = false;
};

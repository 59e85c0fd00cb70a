#pragma once
#include "common/AppModes.h"

class GamePause;

// Enters the next mode, then sends the event "StartGameState" and, for a new run, "OnNewGameStarted". Don't change the
// order of these events, because the whole game relies on it.
class ModeEntry : public Tracked {
public:
    explicit ModeEntry(const GamePause& pause) : m_pause(pause) {}

    void StartMode(AppMode mode);
    void Enter(bool startsRun);
    bool IsWaiting() const { return m_isWaiting; } // true until the player has taken the rewards of ended live events
    void ReturnHome();

private:
    void Complete();
    Routine OpenMainMenu();

    const GamePause& m_pause;
    AppModes::State& m_modes = Shared<AppModes::State>();
    bool m_startsRun = false, m_isWaiting = false;
};

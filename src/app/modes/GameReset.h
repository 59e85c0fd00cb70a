#pragma once
#include "common/AppModes.h"

class GameBoot;
class GamePause;
class LoadingScreenFlow;
class ModeEntry;

// Shows the loading screen, loads the character and the content, resets the track, and then enters a mode such as the
// main menu. Owned by the GameState.
class GameReset : public Tracked {
public:
    GameReset(GameBoot& boot, const GamePause& pause, ModeEntry& entry)
        : m_boot(boot), m_pause(pause), m_entry(entry) {}

    void Start(AppMode mode);
    // Makes `mode` the next mode, but does not enter the mode. Called while the track is reset after a run.
    void GameOverReset(AppMode mode);
    bool IsUnderWay() const { return m_isUnderWay; } // true from Start until the loading screen has disappeared

private:
    Routine StartLoadingScreen(AppMode mode);
    void OnIdentTransitionInStarted(int index, int lastIndex);
    void OnIdentTransitionInFinished(int index, int lastIndex);
    Routine Reload();
    Routine LoadCharacterAndContent();
    Routine LetTheScreenLeave();
    void OnIdentTransitionOutStarted(int index, int lastIndex);
    void OnIdentTransitionOutFinished(int index, int lastIndex);

    GameBoot& m_boot;
    const GamePause& m_pause;
    ModeEntry& m_entry;
    AppModes::State& m_modes = Shared<AppModes::State>();
    Ref<LoadingScreenFlow> m_loadingScreenFlow;
    bool m_isUnderWay = false;
};

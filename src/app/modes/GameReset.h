#pragma once
#include "common/AppModes.h"

class GameBoot;
class GamePause;
class LoadingScreenFlow;
class ModeEntry;

// The way into a mode through the loading screen. While its last card is up, hero, content and track are loaded anew;
// the card leaves when all is there. The GameState owns it.
class GameReset : public Tracked {
public:
    GameReset(GameBoot& boot, const GamePause& pause, ModeEntry& entry)
        : m_boot(boot), m_pause(pause), m_entry(entry) {}

    void Start(AppMode mode);
    // For the results page, which lays the new track itself, behind its curtain.
    void GameOverReset(AppMode mode);
    bool IsUnderWay() const { return m_isUnderWay; } // until the loading screen has gone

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

#pragma once
#include "common/AppModes.h"

class GamePause;
class LoadingScreenFlow;
class ModeEntry;
class SceneLoader;

// The way into a mode through the loading screen. While its last card is up, hero, content and track are loaded anew;
// the card leaves when all is there. The GameState owns it.
class GameReset : public Tracked {
public:
    GameReset(const GamePause& pause, ModeEntry& entry) : m_pause(pause), m_entry(entry) {}

    void Start(AppMode mode);
    // For the results page, which resets the track itself, behind its curtain.
    void GameOverReset(AppMode mode);
    bool IsUnderWay() const { return m_isUnderWay; } // until the loading screen has gone
    bool IsLoading() const { return m_isLoading; }
    void OpenOnceLoaded(const SceneLoader& scenery); // in every frame while it loads

private:
    Routine StartLoadingScreen(AppMode mode);
    void BeginLoading();
    void OnIdentTransitionInStarted(int index, int lastIndex);
    void OnIdentTransitionInFinished(int index, int lastIndex);
    Routine Reload();
    Routine LoadCharacterAndContent();
    void OnIdentTransitionOutStarted(int index, int lastIndex);
    void OnIdentTransitionOutFinished(int index, int lastIndex);

    const GamePause& m_pause;
    ModeEntry& m_entry;
    AppModes::State& m_modes = Shared<AppModes::State>();
    Ref<LoadingScreenFlow> m_loadingScreenFlow;
    bool m_isUnderWay = false, m_isLoading = false, m_hasReloaded = false, m_loadingNotified = false;
};

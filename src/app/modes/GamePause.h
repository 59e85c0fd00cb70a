#pragma once
#include "common/AppModes.h"

// Pauses a run when the player goes back, leaves the window or sees an advert. It also sets how fast time goes in each
// mode: not at all in a pause and under a dialog. The GameState owns it.
class GamePause : public Tracked {
public:
    void Start(Ref<Component> gameState);
    void Update();
    void OnFocus(bool gained);
    void OnPause(bool paused) const;

    // Does nothing at a moment at which the run cannot be paused.
    void Pause() const;
    void UnPause() const;

    void ApplyTimeScale(AppMode mode) const;
    static void ApplyDialogTimeScale(bool dialogShown); // has effect only in a run

    // For taking pictures of a run: while it is on, losing the focus does not pause.
    void SwapScreenshotEnabled() { m_screenshotDebugEnabled = !m_screenshotDebugEnabled; }
    bool GetScreenshotEnabled() const { return m_screenshotDebugEnabled; }

private:
    bool CanPause() const;

    void OnAdvert(bool showing);
    void Event_OnDialogShown() { ApplyDialogTimeScale(true); }
    void Event_OnDialogHidden() { ApplyDialogTimeScale(false); }
    void Event_OnTutorialCompletionFlowStarted() { m_characterDefeated = true; }
    void Event_OnZoltDeath(const std::string&) { m_characterDefeated = true; }
    void Event_OnZoltResurrection() { m_characterDefeated = false; }
    void Event_OnNewGameStarted() { m_characterDefeated = false; }

    bool m_characterDefeated = false, m_lacksFocus = false, m_screenshotDebugEnabled = false;
};

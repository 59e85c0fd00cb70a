#pragma once
#include "common/AppModes.h"

// Pauses a run when the player presses the back key, leaves the window or sees an advert. Also stops the game's time
// during a pause or a dialog.
class GamePause : public Tracked {
public:
    void Start(Ref<Component> gameState);
    void Update();
    void OnFocus(bool gained);
    void OnPause(bool paused) const;

    // Does nothing if the run can't be paused at this moment.
    void Pause() const;
    void UnPause() const;

    void ApplyTimeScale(AppMode mode) const;
    static void ApplyDialogTimeScale(bool dialogShown); // does nothing outside a run

    // Switches the screenshot mode on or off. In this mode, a run continues when the window loses the focus.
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

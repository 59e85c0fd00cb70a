#pragma once
#include "core/Engine.h"
#include "shell/gestures/SimpleGestureMonitor.h"

namespace engine {
class Rectangle;
class Text;
}

// Explains a booster while the player holds its button. Boosters go by their help ids: 1 to 5, in the order of their
// types. Active while the boosters' page shows.
class BoostersHelpController : public Component {
public:
    // For the button's press and release.
    void ShowHelpForBooster(int helpID);
    void HideBoosterHelp();
    // The press has been a long one, and must not count as a tap.
    bool TriggeredHelpWindow() const { return m_triggeredHelpWindow; }

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void Reset() { m_helpSetUp = m_triggeredHelpWindow = m_showHelpWindow = false; }

    // Authored
    Ref<Rectangle> m_helpRoot;
    Ref<Text> m_helpTitle, m_helpText;
    std::vector<Ref<Object>> m_slotArrows; // one that points at each booster
    float m_topRowHelpPositionY = 400, m_bottomRowHelpPositionY = 200;
    CallbackList<> m_showBoosterHelp;

    bool m_showHelpWindow = false; // bound

    SimpleGestureMonitor m_gestureMonitor;
    bool m_helpSetUp = false, m_triggeredHelpWindow = false;

    DESCRIBE(BoostersHelpController, Component, m_helpRoot, m_helpTitle, m_helpText, m_slotArrows,
             m_topRowHelpPositionY, m_bottomRowHelpPositionY, m_showBoosterHelp, m_showHelpWindow, ShowHelpForBooster,
             HideBoosterHelp)
};

#pragma once
#include "core/Engine.h"
#include "shell/gestures/SimpleGestureMonitor.h"

namespace engine {
class Rectangle;
class Text;
}

// Explains a booster while the player holds its button.
class BoostersHelpController : public Component {
public:
    // Called when the player presses a booster's button (1 to 5). The help appears if the player holds the button.
    void ShowHelpForBooster(int helpID);
    void HideBoosterHelp();
    // Returns true if a long press has opened the help. The release of the button then doesn't count as a tap.
    bool TriggeredHelpWindow() const { return m_triggeredHelpWindow; }

protected:
    void OnEnable() override;
    void OnUpdate() override;

private:
    void Reset() { m_helpSetUp = m_triggeredHelpWindow = m_showHelpWindow = false; }

    Ref<Rectangle> m_helpRoot;
    Ref<Text> m_helpTitle, m_helpText;
    std::vector<Ref<Object>> m_slotArrows; // for each booster, an arrow that points at its button
    float m_topRowHelpPositionY = 400, m_bottomRowHelpPositionY = 200;
    CallbackList<> m_showBoosterHelp;

    bool m_showHelpWindow = false; // read by a binding in the content files

    SimpleGestureMonitor m_gestureMonitor;
    bool m_helpSetUp = false, m_triggeredHelpWindow = false;

    DESCRIBE(BoostersHelpController, Component, m_helpRoot, m_helpTitle, m_helpText, m_slotArrows,
             m_topRowHelpPositionY, m_bottomRowHelpPositionY, m_showBoosterHelp, m_showHelpWindow, ShowHelpForBooster,
             HideBoosterHelp)
};

#pragma once
#include "engine/sound/SoundClip.h"
#include "engine/ui/Image.h"
#include "run/hud/gestures/HUDGestureController.h"

// Shows which swipe the dance asks for, and how much time is left for it. Active while its overlay is open.
// Stand-in: bosses ask for no swipes.
class HudContent_DanceGestures : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    void HidePrompt() { m_gestureController->GetObject().SetActive(false); }
    void Event_MotionSpringGestureWindowStarted(CartesianDir direction);

    // Authored
    Ref<HUDGestureController> m_gestureController;
    Ref<Image> m_timeLeft;
    Ref<SoundClip> m_gestureAudio;

    DESCRIBE(HudContent_DanceGestures, Component, m_gestureController, m_timeLeft, m_gestureAudio)
};

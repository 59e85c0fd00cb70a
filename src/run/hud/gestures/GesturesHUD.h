#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"
#include "shell/gestures/CartesianDir.h"

namespace engine {
class ClipPlayer;
class SoundClip;
}

// A simple prompt for a swipe. It has an animated object for each direction, and shows at most one of them.
class GesturesHUD : public Component, public HasInstance<GesturesHUD> {
public:
    static void ShowGesture(CartesianDir direction);
    // Hides or shows the current prompt. When it is shown again, its clip continues where it was.
    static void SetHidden(bool hidden);

protected:
    void OnCreate() override { s_instance = this; }

private:
    Ref<ClipPlayer> Current() const;

    Ref<ClipPlayer> m_upGesture, m_rightGesture, m_downGesture, m_leftGesture;
    Ref<SoundClip> m_sfx;

    CartesianDir m_direction = CartesianDir::None;
    float m_savedTime = 0;

    DESCRIBE(GesturesHUD, Component, m_upGesture, m_rightGesture, m_downGesture, m_leftGesture, m_sfx)
};

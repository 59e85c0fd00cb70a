#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"
#include "shell/gestures/CartesianDir.h"

namespace engine {
class ClipPlayer;
class SoundClip;
}

// The plainest prompt for a swipe: one object with a clip for each direction, of which at most one shows.
class GesturesHUD : public Component, public HasInstance<GesturesHUD> {
public:
    static void ShowGesture(CartesianDir direction);
    // Its clip goes on afterwards from where it was.
    static void SetHidden(bool hidden);

protected:
    void OnCreate() override { s_instance = this; }

private:
    Ref<ClipPlayer> Current() const;

    // Authored
    Ref<ClipPlayer> m_upGesture, m_rightGesture, m_downGesture, m_leftGesture;
    Ref<SoundClip> m_sfx;

    CartesianDir m_direction = CartesianDir::None;
    float m_savedTime = 0;

    DESCRIBE(GesturesHUD, Component, m_upGesture, m_rightGesture, m_downGesture, m_leftGesture, m_sfx)
};

#pragma once
#include "core/Engine.h"
#include "run/player/input/CartesianDir.h"

// A prompt for one swipe: an arrow, and a hand that moves along it. Both are authored pointing to the right.
// Stand-in: a looping clip moves them; there is no row of chevrons, no sound and no end of a pass.
class HUDGestureController : public Component {
public:
    void SetDirection(CartesianDir direction);

private:
    Ref<Object> m_chevronRoot, m_pointerRoot; // authored; the hand lies below the arrow's root and stays upright

    DESCRIBE(HUDGestureController, Component, m_chevronRoot, m_pointerRoot)
};

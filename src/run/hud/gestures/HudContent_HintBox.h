#pragma once
#include "core/Engine.h"

class QVPop;

// Shows a hint, at once or after a delay. Part of the HUD, where it explains what to do during a spring jump.
class HudContent_HintBox : public Component {
public:
    void ShowHintBoxDelayed();
    void ShowHintBox();
    void HideHintBox();

private:
    Ref<QVPop> m_hintBoxPopper; // its object is the hint box, which must be inactive at first
    float m_popDelay = 0;

    DESCRIBE(HudContent_HintBox, Component, m_hintBoxPopper, m_popDelay, ShowHintBoxDelayed, ShowHintBox, HideHintBox)
};

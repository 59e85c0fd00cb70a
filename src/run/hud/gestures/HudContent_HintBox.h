#pragma once
#include "core/Engine.h"

class QVPop;

// Pops a hint in, at once or after a while. Lives on the HUD, where it tells what to do on a spring.
class HudContent_HintBox : public Component {
public:
    void ShowHintBoxDelayed();
    void ShowHintBox();
    void HideHintBox();

private:
    // Authored
    Ref<QVPop> m_hintBoxPopper; // on the box, which is inactive
    float m_popDelay = 0;

    DESCRIBE(HudContent_HintBox, Component, m_hintBoxPopper, m_popDelay, ShowHintBoxDelayed, ShowHintBox, HideHintBox)
};

#pragma once
#include "core/Engine.h"

// Scales its object back and forth between two sizes, each axis at its own speed. Stops while the game is paused.
class Squisher : public Component {
protected:
    void OnUpdate() override;

private:
    Vector3 m_frequency{1}, m_offset; // half cycles per second, and the phase in half cycles
    Vector3 m_minScale{1}, m_maxScale{1};

    Vector3 m_timer;

    DESCRIBE(Squisher, Component, m_frequency, m_offset, m_minScale, m_maxScale)
};

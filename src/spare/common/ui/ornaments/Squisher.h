#pragma once
#include "core/Engine.h"

// Lets its object breathe between two sizes, each axis at its own pace, in game time.
class Squisher : public Component {
protected:
    void OnUpdate() override;

private:
    Vector3 m_frequency{1}, m_offset; // in half cycles
    Vector3 m_minScale{1}, m_maxScale{1};

    Vector3 m_timer;

    DESCRIBE(Squisher, Component, m_frequency, m_offset, m_minScale, m_maxScale)
};

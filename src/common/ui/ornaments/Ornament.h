#pragma once
#include "common/time/IndependantTimeDelta.h"
#include "core/Engine.h"

// Base class of small endless motions. By default they run in real time, so they go on while the game is paused.
class Ornament : public Component {
protected:
    float Delta() const { return m_ignoreTimeScale ? IndependantTimeDelta::Delta() : Clock::FrameTime(); }

private:
    bool m_ignoreTimeScale = true;

    DESCRIBE(Ornament, Component, m_ignoreTimeScale)
};

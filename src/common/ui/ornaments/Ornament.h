#pragma once
#include "common/time/IndependantTimeDelta.h"
#include "core/Engine.h"

// The base of small endless motions that go on in real time while the game stands still, unless authored otherwise.
class Ornament : public Component {
protected:
    float Delta() const { return m_ignoreTimeScale ? IndependantTimeDelta::Delta() : Clock::FrameTime(); }

private:
    bool m_ignoreTimeScale = true;

    DESCRIBE(Ornament, Component, m_ignoreTimeScale)
};

#pragma once

#include "core/Engine.h"

// The base of components that take their step in real time.
class UnscaledTimeBase : public Component {
protected:
    virtual void UnscaledUpdate(float delta) = 0;
    void OnUpdate() override;

private:
    // Authored. The pages of a pause, a revive and the results all count as paused.
    bool m_pauseWhenGameIsPaused = true;

    DESCRIBE(UnscaledTimeBase, Component, m_pauseWhenGameIsPaused)
};

#pragma once

#include "core/Engine.h"

// Base class of components that are updated in real time.
class UnscaledTimeBase : public Component {
protected:
    virtual void UnscaledUpdate(float delta) = 0;
    void OnUpdate() override;

private:
    // If true, UnscaledUpdate is not called on the pause page, the revive page and the results page.
    bool m_pauseWhenGameIsPaused = true;

    DESCRIBE(UnscaledTimeBase, Component, m_pauseWhenGameIsPaused)
};

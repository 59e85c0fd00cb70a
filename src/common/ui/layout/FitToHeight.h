#pragma once

#include "core/Engine.h"

// Fills its parent, scaled so that it is always the same number of units high: for paintings that keep their
// composition on every screen, and only show more or less at the sides.
class FitToHeight : public Component {
protected:
    void OnEnable() override { OnLateUpdate(); }
    void OnLateUpdate() override;

private:
    // Authored
    float m_height = 2200;
    float m_maxScale = 100; // beyond that it shows more above and below as well

    DESCRIBE(FitToHeight, Component, m_height, m_maxScale)
};

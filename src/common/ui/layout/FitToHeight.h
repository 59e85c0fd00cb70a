#pragma once

#include "core/Engine.h"

// Scales a picture in proportion to the height of its parent object. If the parent is `m_height` canvas units high, the
// scale is 1.
class FitToHeight : public Component {
protected:
    void OnEnable() override { OnLateUpdate(); }
    void OnLateUpdate() override;

private:
    float m_height = 2200;
    float m_maxScale = 100;

    DESCRIBE(FitToHeight, Component, m_height, m_maxScale)
};

#pragma once
#include "core/Engine.h"

// Holds its object off its place while it is active. Put it on a child of what a layout group places.
class MenuObjectMover : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override { GetObject().SetLocalPosition(m_basePosition); }

private:
    Vector3 m_basePosition, m_activePosition;
    bool m_positionCached = false; // the base is authored

    DESCRIBE(MenuObjectMover, Component, m_basePosition, m_activePosition, m_positionCached)
};

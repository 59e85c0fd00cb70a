#pragma once
#include "core/Engine.h"

// Moves its object by an offset while the object is active. Doesn't work on direct children of a layout group, because
// the group sets their positions.
class MenuObjectMover : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override { GetObject().SetLocalPosition(m_basePosition); }

private:
    Vector3 m_basePosition, m_activePosition;
    // If false, m_basePosition is set to the object's position whenever the object is activated.
    bool m_positionCached = false;

    DESCRIBE(MenuObjectMover, Component, m_basePosition, m_activePosition, m_positionCached)
};

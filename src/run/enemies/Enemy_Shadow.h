#pragma once
#include "core/Engine.h"

// The shadow on the ground below an enemy. Its object must be a child of the enemy. Slow devices don't show it.
class Enemy_Shadow : public Component {
    void OnStart() override;
    void OnUpdate() override;

    float m_shadowSize = 2;

    DESCRIBE(Enemy_Shadow, Component, m_shadowSize)
};

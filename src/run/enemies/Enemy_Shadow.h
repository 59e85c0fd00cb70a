#pragma once
#include "core/Engine.h"

// The blot on the ground below an enemy, whose child it is. Weak devices go without.
class Enemy_Shadow : public Component {
    void OnStart() override;
    void OnUpdate() override;

    float m_shadowSize = 2;

    DESCRIBE(Enemy_Shadow, Component, m_shadowSize)
};

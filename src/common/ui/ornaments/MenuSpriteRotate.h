#pragma once
#include "common/ui/ornaments/Ornament.h"
#include "core/Engine.h"

// Spins its object in the plane of the screen.
class MenuSpriteRotate : public Ornament {
protected:
    void OnUpdate() override;

private:
    float m_rotationSpeed = 60; // degrees per second
    bool m_reverseRotation = false;

    DESCRIBE(MenuSpriteRotate, Ornament, m_rotationSpeed, m_reverseRotation)
};

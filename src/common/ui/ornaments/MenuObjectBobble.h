#pragma once
#include "common/ui/ornaments/Ornament.h"
#include "core/Engine.h"

// Swings its object to and fro around each of its axes.
class MenuObjectBobble : public Ornament {
protected:
    void OnEnable() override { m_baseRotation = GetObject().LocalRotation(); }
    void OnUpdate() override;
    void OnDisable() override { GetObject().SetLocalRotation(m_baseRotation); }

private:
    Vector3 m_bobbleStart, m_bobbleSpeed; // phase in radians, and its change per second
    Vector3 m_bobbleAmount;               // degrees

    Quaternion m_baseRotation;

    DESCRIBE(MenuObjectBobble, Ornament, m_bobbleStart, m_bobbleSpeed, m_bobbleAmount)
};

#pragma once
#include "common/ui/ornaments/Ornament.h"
#include "core/Engine.h"

// Rocks its object about each of its axes.
class MenuObjectBobble : public Ornament {
protected:
    void OnEnable() override { m_baseRotation = GetObject().LocalRotation(); }
    void OnUpdate() override;
    void OnDisable() override { GetObject().SetLocalRotation(m_baseRotation); }

private:
    Vector3 m_bobbleStart, m_bobbleSpeed; // the phase in radians, and its growth
    Vector3 m_bobbleAmount;               // degrees

    Quaternion m_baseRotation;

    DESCRIBE(MenuObjectBobble, Ornament, m_bobbleStart, m_bobbleSpeed, m_bobbleAmount)
};

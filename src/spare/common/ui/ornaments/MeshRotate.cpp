/*
 * Applies the sine of a growing phase as an angle, relative to the rotation at the start, so
 * errors don't add up.
 */
#include "spare/common/ui/ornaments/MeshRotate.h"
#include <array>
#include <cmath>

REGISTER_TYPE(MeshRotate);

void MeshRotate::OnUpdate() {
    m_currentRotation += m_rotationSpeed * Delta();
    const Vector3 axis = std::array{Direction::right, Direction::up, Direction::forward}.at(int(m_rotationAxis));
    // With the default phase of 0.5, the swing begins near sin(0.5) * 40 = 19 degrees.
    GetObject().SetLocalRotation(m_baseRotation * FromAxisAngle(axis, std::sin(m_currentRotation) * m_rotationAmount));
}

/*
 * Converts the placement of an object between world space and the space of its parent. The getters
 * combine the values of all ancestors by recursion, while the setters undo the parent's part and
 * store the rest through the local setters. Matrices are cached: NoteMoved marks them as outdated
 * and UpdateMatrix rebuilds them from the parent's matrix.
 */
#include "engine/maths/Maths.h"
#include "engine/scene/Object.h"

namespace engine {

static Vector3 DividedOrZero(const Vector3& vector, const Vector3& by) {
    const auto divide = [](float a, float b) { return b == 0 ? 0 : a / b; };
    return {divide(vector.x, by.x), divide(vector.y, by.y), divide(vector.z, by.z)};
}

// Converts a parent's scale to the axes of a child that is rotated relative to the parent.
static Vector3 ScaleAlongAxes(const Vector3& scale, const Quaternion& rotation) {
    if (scale.x == scale.y && scale.y == scale.z) return scale;
    // The squares of an axis' components add up to 1, so each result is a weighted average of the
    // scale. With scale (2, 1, 1) and a quarter turn about z, the child's x axis lies along the
    // parent's y axis, which gives (1, 2, 1).
    const glm::mat3 axes = glm::mat3_cast(rotation);
    return {Dot(axes[0] * axes[0], scale), Dot(axes[1] * axes[1], scale), Dot(axes[2] * axes[2], scale)};
}

Quaternion Object::Rotation() const { return m_parent ? m_parent->Rotation() * m_rotation : m_rotation; }

Vector3 Object::Scale() const { return m_parent ? ScaleAlongAxes(m_parent->Scale(), m_rotation) * m_scale : m_scale; }

void Object::SetPosition(const Vector3& position) {
    SetLocalPosition(m_parent ? m_parent->ToLocal(position) : position);
}

void Object::SetRotation(const Quaternion& rotation) {
    SetLocalRotation(Normalised(m_parent ? Inverse(m_parent->Rotation()) * rotation : rotation));
}

void Object::SetScale(const Vector3& scale) {
    if (!m_parent) return SetLocalScale(scale);
    const Vector3 inherited = ScaleAlongAxes(m_parent->Scale(), m_rotation);
    // Keep the local scale along an axis where the parent's scale is 0. Otherwise the object would still have no size
    // when the parent grows again.
    SetLocalScale(glm::mix(DividedOrZero(scale, inherited), m_scale, glm::equal(inherited, Vector3())));
}

void Object::SetPose(const Vector3& position, const Quaternion& rotation) {
    SetPosition(position);
    SetRotation(rotation);
}

void Object::LookAt(const Vector3& point, const Vector3& up) {
    // A point at the object's own position gives no direction, so the rotation stays as it is.
    if (const Vector3 forward = point - Position(); !IsZero(forward)) SetRotation(LookRotation(forward, up));
}

Vector3 Object::ToLocal(const Vector3& point) const {
    // Undoes position, rotation and scale in that order, the reverse of how they are applied.
    return m_parent ? DividedOrZero(Inverse(m_rotation) * (m_parent->ToLocal(point) - m_position), m_scale) : point;
}

Matrix Object::WorldToLocal() const { return Inverse(LocalToWorld()); }

void Object::UpdateMatrix() const {
    if (!m_matrix) m_matrix = new (Memory::Take(sizeof(Matrix))) Matrix;
    const Matrix local = MakeMatrix(m_position, m_rotation, m_scale);
    *m_matrix = Parent() ? m_parent->LocalToWorld() * local : local;
    m_moved = false;
}

void Object::NoteMoved() {
    m_moved = true;
    // Children that are already marked are skipped with everything below them.
    for (Object* child = m_firstChild; child; child = child->m_next)
        if (!child->m_moved) child->NoteMoved();
    if (!(m_overridden & Type::Moved) || m_leaving) return;
    for (Component* component : m_components)
        if (component->m_type->overridden & Type::Moved) component->Call(&Component::OnMoved);
}

}

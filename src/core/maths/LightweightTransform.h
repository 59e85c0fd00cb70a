#pragma once
#include "core/Engine.h"

// A position and a rotation that belong to no scene object.
class LightweightTransform {
public:
    LightweightTransform() = default;
    LightweightTransform(Vector3 location, Quaternion orientation) : m_location(location), m_orientation(orientation) {}
    explicit LightweightTransform(const Object& object) : LightweightTransform(object.Position(), object.Rotation()) {}

    static LightweightTransform Lerp(const LightweightTransform& from, const LightweightTransform& to, float factor) {
        return {engine::Lerp(from.m_location, to.m_location, factor),
                engine::Lerp(from.m_orientation, to.m_orientation, factor)};
    }

    Vector3 Location() const { return m_location; }
    void SetLocation(Vector3 location) { m_location = location; }
    Quaternion Orientation() const { return m_orientation; }
    void SetOrientation(Quaternion orientation) { m_orientation = orientation; }

    Vector3 Forwards() const { return m_orientation * Direction::forward; }
    Vector3 Right() const { return m_orientation * Direction::right; }
    Vector3 Up() const { return m_orientation * Direction::up; }

    // Moves towards `target` by a distance of at most `maxPositionBlend`, and rotates by at most `maxRotation` degrees.
    // If `snapRotation` is true, takes the rotation of `target` at once.
    void SmoothTowards(const LightweightTransform& target, float maxPositionBlend, float maxRotation,
                       bool snapRotation);
    void ApplyTo(Object& object) const { object.SetPose(m_location, m_orientation); }

    bool operator==(const LightweightTransform&) const = default;

private:
    Vector3 m_location;
    Quaternion m_orientation = zeroRotation;

    DESCRIBE(LightweightTransform, void, m_location, m_orientation)
};

#pragma once
#include "core/Engine.h"

// One way of looking at the game. It works out a pose of its own in every frame, on its own object, which also has its
// CameraProperties. The main camera follows one type at a time and blends from one to the next.
class CameraType : public Component {
public:
    Vector3 CachedLookAt() const { return m_cachedLookAt; }
    void SetCachedLookAt(Vector3 point) { m_cachedLookAt = point; }
    Quaternion CachedRotation() const { return m_cachedRotation; }

    // Whether the main camera damps its own motion while it follows this type.
    virtual bool EnableSmoothing() const { return true; }
    virtual void OnActive() {}   // the main camera begins to follow it
    virtual void OnInactive() {} // the blend away from it is over

protected:
    void LookFrom(Vector3 position, Vector3 lookAt, Vector3 up = Direction::up) {
        GetObject().SetPosition(position);
        GetObject().LookAt(lookAt, up);
        m_cachedLookAt = lookAt;
    }
    void SetPose(Vector3 position, Quaternion rotation, float lookAtDistance) {
        GetObject().SetPose(position, rotation);
        m_cachedLookAt = position + rotation * Direction::forward * lookAtDistance;
        m_cachedRotation = rotation;
    }

private:
    Vector3 m_cachedLookAt;
    Quaternion m_cachedRotation;

    DESCRIBE(CameraType, Component)
};

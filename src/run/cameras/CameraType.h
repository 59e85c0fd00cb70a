#pragma once
#include "core/Engine.h"

// Base class of all camera types, such as the views of a run or a death. The main camera follows one camera type at a
// time. Needs CameraProperties on the same object.
class CameraType : public Component {
public:
    Vector3 CachedLookAt() const { return m_cachedLookAt; }
    void SetCachedLookAt(Vector3 point) { m_cachedLookAt = point; }
    Quaternion CachedRotation() const { return m_cachedRotation; }

    // If false, the main camera copies the movement of this camera without smoothing it.
    virtual bool EnableSmoothing() const { return true; }
    virtual void OnActive() {}   // called when the main camera begins to copy this camera's view
    virtual void OnInactive() {} // called when the blend from this camera's view to the next camera's view is over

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

#pragma once
#include "run/cameras/CameraType.h"

// The view of the zone builder: that of the menus, kept at the height of the zone that is shown.
class CameraTypeBuilder : public CameraType {
public:
    bool EnableSmoothing() const override { return m_enableSmoothing; }
    void OnActive() override;

private:
    void OnCreate() override;
    void Event_ResetTrackState();
    void StartSmoothing() { m_enableSmoothing = true; }

    Vector3 m_originalPosition, m_originalLookAt; // for a track at height 0
    bool m_enableSmoothing = false;

    DESCRIBE(CameraTypeBuilder, CameraType)
};

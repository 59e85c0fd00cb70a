#pragma once
#include "run/cameras/CameraType.h"

// The camera view of the zone builder: the menu's view, moved to the height of the current zone's track.
class CameraTypeBuilder : public CameraType {
public:
    bool EnableSmoothing() const override { return m_enableSmoothing; }
    void OnActive() override;

private:
    void OnCreate() override;
    void Event_ResetTrackState();
    void StartSmoothing() { m_enableSmoothing = true; }

    Vector3 m_originalPosition, m_originalLookAt; // the camera's position and target for a track at height 0
    bool m_enableSmoothing = false;

    DESCRIBE(CameraTypeBuilder, CameraType)
};

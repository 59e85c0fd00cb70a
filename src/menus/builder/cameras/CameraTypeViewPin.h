#pragma once
#include "run/cameras/CameraType.h"

class BuilderPin;
class CameraTypeBuilder;

// Turns the builder's camera partly towards the selected pin.
class CameraTypeViewPin : public CameraType {
    void OnCreate() override;
    void Event_OnBuilderPinSelected(Ref<BuilderPin> pin);

    float m_lookAtPercentage = 0.5f;
    Ref<CameraTypeBuilder> m_builderCamera;

    Vector3 m_originalPosition; // the camera's position if the track is at height 0

    DESCRIBE(CameraTypeViewPin, CameraType, m_lookAtPercentage, m_builderCamera)
};

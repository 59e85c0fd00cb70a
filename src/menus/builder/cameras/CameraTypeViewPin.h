#pragma once
#include "run/cameras/CameraType.h"

class BuilderPin;
class CameraTypeBuilder;

// Turns from the builder's view part of the way towards the pin that is selected.
class CameraTypeViewPin : public CameraType {
    void OnCreate() override;
    void Event_OnBuilderPinSelected(Ref<BuilderPin> pin);

    float m_lookAtPercentage = 0.5f;
    Ref<CameraTypeBuilder> m_builderCamera;

    Vector3 m_originalPosition; // for a track at height 0

    DESCRIBE(CameraTypeViewPin, CameraType, m_lookAtPercentage, m_builderCamera)
};

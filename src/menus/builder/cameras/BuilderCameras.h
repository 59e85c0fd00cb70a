#pragma once
#include "core/Engine.h"

class BuilderPin;
class CameraTypeBuilder;
class CameraTypeViewPin;

// Turns the BehindCamera, on whose object it is, to the builder's site and to a selected pin. That camera goes back to
// the menu by itself.
class BuilderCameras : public Component {
    void OnStart() override;
    void Event_OnBuilderPinSelected(Ref<BuilderPin> pin);
    void Event_BuilderPinCompleted(Ref<BuilderPin> pin);
    void Event_OnBuilderPinDeselected(Ref<BuilderPin>) { LeavePin(); }
    void LeavePin();
    void ShowBuilder();
    Routine WaitForParticlesOnShow();

    Ref<CameraTypeBuilder> m_cameraTypeBuilder;
    Ref<CameraTypeViewPin> m_cameraTypeViewPin;
    float m_pinTransitionTime = 0; // to a builder pin, and back

    Ref<Running> m_waitingForParticles;

    DESCRIBE(BuilderCameras, Component, m_cameraTypeBuilder, m_cameraTypeViewPin, m_pinTransitionTime)
};

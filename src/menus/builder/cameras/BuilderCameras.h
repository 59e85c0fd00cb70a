#pragma once
#include "core/Engine.h"

class BuilderPin;
class CameraTypeBuilder;
class CameraTypeViewPin;

// Switches the BehindCamera to the view of the builder site or of the selected pin. Lives on the same object as the
// BehindCamera.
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

    Ref<Running> m_waitingForParticles;

    DESCRIBE(BuilderCameras, Component, m_cameraTypeBuilder, m_cameraTypeViewPin)
};

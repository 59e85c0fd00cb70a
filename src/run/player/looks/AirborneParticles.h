#pragma once
#include "core/Engine.h"
#include "run/track/objects/SpringTV.h"

// Tilts the airstream effect of a spring jump: air comes from above while the runner rises, and then from ahead. Sits
// beside the ParticleControllerScript.
class AirborneParticles : public Component {
    void OnStart() override;
    void Event_OnSpringStart(SpringTV::Type springType);
    void Event_OnSpringDescent(float) { m_targetAngleFromHorizontal = 0; }
    void Event_OnSpringEnd();
    Routine Tilt();

    float m_ascentAngleFromHorizontal = 75, m_angleSmoothing = 0.5f;

    float m_targetAngleFromHorizontal = 0;

    DESCRIBE(AirborneParticles, Component, m_ascentAngleFromHorizontal, m_angleSmoothing)
};

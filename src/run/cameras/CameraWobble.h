#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"

// Shakes the camera around its normal position, less and less, and then disables itself.
class CameraWobble : public Component, public HasInstance<CameraWobble> {
public:
    // Does nothing if there is no instance.
    static void WobbleCamera(float intensity);
    static void WobbleCamera(float intensity, Vector2 frequency, Vector2 amplitude);

    void Wobble(float intensity) { Wobble(intensity, m_wobbleFrequency, m_wobbleAmplitude); }
    void Wobble(float intensity, Vector2 frequency, Vector2 amplitude);
    void StopWobble();

protected:
    void OnCreate() override { s_instance = this; }
    void OnLateUpdate() override;

private:
    Vector2 m_wobbleFrequency, m_wobbleAmplitude; // x is sideways, y upwards; frequency per second
    float m_smoothTime = 1;

    Vector2 m_frequency, m_amplitude;
    float m_timer = 0, m_intensity = 0, m_velocity = 0;

    DESCRIBE(CameraWobble, Component, m_wobbleFrequency, m_wobbleAmplitude, m_smoothTime, StopWobble)
};

#pragma once
#include "core/Engine.h"
#include "core/systems/HasInstance.h"

// Swings the camera around the place that its parent gives it, less and less, until it disables itself.
class CameraWobble : public Component, public HasInstance<CameraWobble> {
public:
    // Nothing happens without an instance.
    static void WobbleCamera(float intensity);
    static void WobbleCamera(float intensity, Vector2 frequency, Vector2 amplitude);

    void Wobble(float intensity) { Wobble(intensity, m_wobbleFrequency, m_wobbleAmplitude); }
    void Wobble(float intensity, Vector2 frequency, Vector2 amplitude);
    void StopWobble();

protected:
    void OnCreate() override { s_instance = this; }
    void OnLateUpdate() override;

private:
    Vector2 m_wobbleFrequency, m_wobbleAmplitude; // sideways and upwards; swings a second
    float m_smoothTime = 1;

    Vector2 m_frequency, m_amplitude;
    float m_timer = 0, m_intensity = 0, m_velocity = 0;

    DESCRIBE(CameraWobble, Component, m_wobbleFrequency, m_wobbleAmplitude, m_smoothTime, StopWobble)
};

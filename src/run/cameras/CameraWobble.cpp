#include "run/cameras/CameraWobble.h"

REGISTER_TYPE(CameraWobble);

namespace {

constexpr float sleepThreshold = 0.00001f;

}

void CameraWobble::WobbleCamera(float intensity) {
    if (s_instance) s_instance->Wobble(intensity);
}

void CameraWobble::WobbleCamera(float intensity, Vector2 frequency, Vector2 amplitude) {
    if (s_instance) s_instance->Wobble(intensity, frequency, amplitude);
}

void CameraWobble::Wobble(float intensity, Vector2 frequency, Vector2 amplitude) {
    SetEnabled(true);
    m_intensity = intensity;
    m_timer = 0;
    m_frequency = frequency;
    m_amplitude = amplitude;
}

void CameraWobble::StopWobble() {
    SetEnabled(false);
    GetObject().SetLocalPosition({});
}

void CameraWobble::OnLateUpdate() {
    m_timer += Clock::FrameTime();
    m_intensity = SmoothDamp(m_intensity, 0, m_velocity, m_smoothTime, Clock::FrameTime());
    if (m_intensity < sleepThreshold) return StopWobble();

    const Vector2 phase = 2 * pi * m_frequency * m_timer;
    const Vector2 offset = m_amplitude * Vector2(std::sin(phase.x), std::sin(phase.y)) * m_intensity;
    GetObject().SetLocalPosition(GetObject().DirectionToWorld({offset, 0}));
}

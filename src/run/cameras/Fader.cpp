#include "run/cameras/Fader.h"
#include "engine/graphics/renderers/DrawList.h"

REGISTER_TYPE(Fader);

void Fader::Flash(float duration) {
    m_flashStart = Clock::Time();
    m_flashDuration = duration;
}

float Fader::Blend() const { return InverseLerp(m_flashDuration, 0, float(Clock::Time() - m_flashStart)); }

void Fader::OnCameraDrawn(DrawList& list) {
    const float blend = Blend();
    if (blend > 0 && m_faderMaterial) list.AddScreenQuad(*m_faderMaterial, Colours::white * blend);
}

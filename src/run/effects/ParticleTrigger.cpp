#include "run/effects/ParticleTrigger.h"

REGISTER_TYPE(ParticleTrigger);

void ParticleTrigger::StartEmit() {
    if (!m_particleSystem) return;
    GetObject().SetActive(true);
    if (m_clearOnPlay) m_particleSystem->Clear();
    m_particleSystem->Play();
}

void ParticleTrigger::StopEmit() {
    if (!m_particleSystem) return;
    m_particleSystem->Stop();
    if (m_disableOnStop) GetObject().SetActive(false);
}

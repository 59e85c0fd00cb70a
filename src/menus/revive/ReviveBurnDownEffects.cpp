#include "menus/revive/ReviveBurnDownEffects.h"
#include "engine/ui/Image.h"

REGISTER_TYPE(ReviveBurnDownEffects);

void ReviveBurnDownEffects::OnUpdate() {
    const float left = m_filledImage->Fill();
    m_ready = m_ready || (left > 0 && m_effectThreshold > 0);
    if (!m_ready) return;
    if (left <= m_effectThreshold && !std::exchange(m_effectsOn, true)) m_onStartEffects();

    const bool canWarn = m_progressForeground && m_warningSprite && m_warningThreshold > 0;
    if (!canWarn || left > m_warningThreshold || std::exchange(m_warningOn, true)) return;
    m_progressForeground->SetOverrideSprite(m_warningSprite);
    m_onWarning();
}

void ReviveBurnDownEffects::OnDisable() {
    m_ready = m_effectsOn = m_warningOn = false;
    if (m_progressForeground) m_progressForeground->SetOverrideSprite(nullptr);
    if (m_filledImage) m_filledImage->SetFill(0);
}

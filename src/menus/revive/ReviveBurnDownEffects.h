#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
class Sprite;
}

// Watches the ring of the revive's count-down, and raises the alarm in two steps as it empties.
class ReviveBurnDownEffects : public Component {
protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    // Authored
    Ref<Image> m_filledImage, m_progressForeground;
    Ref<Sprite> m_warningSprite;
    float m_effectThreshold = 0.3333f, m_warningThreshold = 0.15f;
    CallbackList<> m_onStartEffects, m_onWarning;

    bool m_ready = false, m_effectsOn = false, m_warningOn = false;

    DESCRIBE(ReviveBurnDownEffects, Component, m_filledImage, m_progressForeground, m_warningSprite, m_effectThreshold,
             m_warningThreshold, m_onStartEffects, m_onWarning)
};

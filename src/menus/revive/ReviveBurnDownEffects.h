#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
class Sprite;
}

// Watches the ring that shows the revive countdown, and starts two stages of warning effects as the ring empties.
class ReviveBurnDownEffects : public Component {
protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    Ref<Image> m_filledImage, m_progressForeground;
    Ref<Sprite> m_warningSprite;
    float m_effectThreshold = 0.3333f, m_warningThreshold = 0.15f;
    CallbackList<> m_onStartEffects, m_onWarning;

    bool m_ready = false, m_effectsOn = false, m_warningOn = false;

    DESCRIBE(ReviveBurnDownEffects, Component, m_filledImage, m_progressForeground, m_warningSprite, m_effectThreshold,
             m_warningThreshold, m_onStartEffects, m_onWarning)
};

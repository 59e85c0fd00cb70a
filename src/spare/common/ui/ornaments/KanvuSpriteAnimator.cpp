/*
 * Collects time in m_fpsTimer and shows at most one new sprite per update, starting over after the
 * last.
 */
#include "spare/common/ui/ornaments/KanvuSpriteAnimator.h"
#include "common/time/IndependantTimeDelta.h"
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/Image.h"

REGISTER_TYPE(KanvuSpriteAnimator);

void KanvuSpriteAnimator::OnUpdate() {
    m_fpsTimer += m_useSystemDelta ? Clock::FrameTime() : IndependantTimeDelta::Delta();
    // Multiplying lets a rate of 0 return here, before the division.
    if (m_fpsTimer * m_framesPerSecond < 1) return;
    // Keeps the surplus: at 15 sprites per second, 0.1 seconds leaves 0.033 for the next update.
    m_fpsTimer -= 1.0f / m_framesPerSecond;
    Show(m_currentFrame + 1);
}

void KanvuSpriteAnimator::Show(std::size_t frame) {
    const Ref<Image> image = GetObject().Find<Image>();
    if (!image || m_sprites.empty()) return;
    m_currentFrame = frame % m_sprites.size();
    image->SetSprite(m_sprites[m_currentFrame]);
}

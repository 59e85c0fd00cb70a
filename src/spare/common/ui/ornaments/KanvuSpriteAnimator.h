#pragma once
#include "core/Engine.h"
#include <vector>

namespace engine {
class Sprite;
}

// Plays a list of sprites on the image of its object. After a slow frame it plays faster until it has caught up, and
// skips no sprite.
class KanvuSpriteAnimator : public Component {
protected:
    void OnStart() override { Show(0); }
    void OnUpdate() override;

private:
    void Show(std::size_t frame);

    std::vector<Ref<Sprite>> m_sprites;
    int m_framesPerSecond = 15;
    bool m_useSystemDelta = false; // if true, plays in game time instead of real time

    std::size_t m_currentFrame = 0;
    float m_fpsTimer = 0;

    DESCRIBE(KanvuSpriteAnimator, Component, m_sprites, m_framesPerSecond, m_useSystemDelta)
};

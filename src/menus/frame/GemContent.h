#pragma once
#include "core/Engine.h"

namespace engine {
class SoundClip;
}
enum class RewardParticleType : int;

// Provides the number of the player's gems as text for a label. Counts up when flying gem icons reach the label.
class GemContent : public Component {
public:
    void UpdateBindingSources(bool allowAnimation);

    std::string NumGems;

protected:
    void OnStart() override;
    void OnEnable() override { UpdateBindingSources(/*allowAnimation=*/false); }
    void OnUpdate() override;

private:
    void StartParticleCallback(RewardParticleType type, float duration);
    void TargetParticleCallback(RewardParticleType type, float duration);
    void RestartCountUp(float duration);
    Routine CountUp(int start, int end, float duration);

    Ref<Object> m_gemRect;
    float m_maxTimeBetweenGemCountUp = 0.0333f; // seconds per gem
    float m_maxRingCountUpDuration = 2, m_minTimeBetweenAudioGemTicks = 0.4f;
    Ref<SoundClip> m_audioGemsTick;

    int m_oldGemsCount = -1; // the number of gems that the label already shows, or is counting up to

    DESCRIBE(GemContent, Component, m_gemRect, m_maxTimeBetweenGemCountUp, m_maxRingCountUpDuration,
             m_minTimeBetweenAudioGemTicks, m_audioGemsTick, NumGems)
};

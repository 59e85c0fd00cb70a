#pragma once
#include "core/Engine.h"
#include <functional>

namespace engine {
class SoundClip;
class Text;
}

// Shows a number as text. After PauseCounter, the text stays unchanged. UnpauseCounter then counts up to the new
// number, with a ticking sound.
class AnimatedCounter : public Component {
public:
    void Initialise(std::function<int()> provideCount);
    void UpdateCounter(bool forceUpdate);
    void UpdateCounter(int count, bool forceUpdate);

    bool CounterPaused() const { return m_paused; }
    void PauseCounter() { m_paused = true; }
    void UnpauseCounter(float animationDuration);

protected:
    void OnUpdate() override;
    void OnDisable() override;

private:
    Routine CountUp(int from, int to, float duration);

    Ref<Text> m_counter;
    float m_minTimeBetweenAudioTicks = 0.083f;
    Ref<SoundClip> m_audioTick;

    std::function<int()> m_provideCount;
    int m_lastCount = -1;
    bool m_paused = false, m_countingUp = false;
    Ref<Running> m_countUp;

    DESCRIBE(AnimatedCounter, Component, m_counter, m_minTimeBetweenAudioTicks, m_audioTick, PauseCounter,
             UnpauseCounter)
};

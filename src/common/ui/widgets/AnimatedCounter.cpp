/*
 * Polls a count function on every update and rewrites the text only when the number changes. While
 * m_paused is set, polling stops and the text can lag behind the real count. UnpauseCounter closes
 * that gap, either with the CountUp routine or in one step, and polling then resumes.
 */
#include "common/ui/widgets/AnimatedCounter.h"
#include "common/audio/Audio.h"
#include "common/localisation/LanguageUtils.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Text.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(AnimatedCounter);

void AnimatedCounter::Initialise(std::function<int()> provideCount) {
    m_provideCount = std::move(provideCount);
    UpdateCounter(false);
}

void AnimatedCounter::UpdateCounter(bool forceUpdate) {
    if (m_provideCount) UpdateCounter(m_provideCount(), forceUpdate);
}

void AnimatedCounter::UpdateCounter(int count, bool forceUpdate) {
    // The exchange stores the new count and returns the old one. As m_lastCount starts at -1, a
    // first count of 0 is still written.
    if (std::exchange(m_lastCount, count) != count || forceUpdate)
        m_counter->SetText(LanguageUtils::FormatNumber(count));
}

void AnimatedCounter::OnUpdate() {
    if (!m_paused) UpdateCounter(false);
}

void AnimatedCounter::OnDisable() {
    // End the pause here, because the animation that would end it is stopped.
    if (std::exchange(m_countingUp, false)) m_paused = false;
    StopRoutine(m_countUp);
}

void AnimatedCounter::UnpauseCounter(float animationDuration) {
    if (!m_paused) return;
    StopRoutine(m_countUp);
    // Only an increase is animated. A lower or equal count, an inactive object or a duration of 0
    // goes straight to the current number.
    m_countingUp = animationDuration > 0 && Active() && m_provideCount && m_provideCount() > m_lastCount;
    if (m_countingUp) {
        m_countUp = StartRoutine(CountUp(m_lastCount, m_provideCount(), animationDuration));
        return;
    }
    m_paused = false;
    UpdateCounter(false);
}

Routine AnimatedCounter::CountUp(int from, int to, float duration) {
    const double steps = double(to) - from;
    // One tick per step, but no faster than the minimum: 10 steps in 2 seconds tick every 0.2
    // seconds, while 100 steps would give 0.02, which is raised to 0.083 by default.
    const float tickInterval = std::max(float(duration / steps), m_minTimeBetweenAudioTicks);
    // Starting with a full interval makes the first tick sound at the start of the count.
    float sinceTick = tickInterval;
    for (float time = 0; time < duration;) {
        time += Clock::FrameTime();
        // The clamp makes the last pass land exactly on `to`, even if the frame overshoots the
        // duration.
        UpdateCounter(TruncateToInt(from + steps * Clamp01(time / duration)), false);
        sinceTick += Clock::FrameTime();
        if (sinceTick > tickInterval) {
            Audio::PlayClip(m_audioTick, false);
            sinceTick = 0;
        }
        co_await NextFrame();
    }
    // The pause lasts until here, because OnUpdate would otherwise write the final number during
    // the count.
    m_paused = m_countingUp = false;
}

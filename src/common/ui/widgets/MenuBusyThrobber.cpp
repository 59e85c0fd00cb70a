/*
 * Runs one Sweep routine that walks over the segments and starts a Glow routine for each one it
 * reaches. m_glows holds one entry per segment, so it must be resized before Sweep starts.
 * ThrobberStop only sets a flag, which Sweep reads at the end of a round, while OnDisable ends all
 * routines at once.
 */
#include "common/ui/widgets/MenuBusyThrobber.h"
#include "common/ui/effects/QVUIEffectManager.h"
#include "engine/ui/Graphic.h"
#include <algorithm>

REGISTER_TYPE(MenuBusyThrobber);

namespace {

// At this m_speedMultiplier, all segments light up one after the other within one second.
constexpr float oneRoundASecond = 5;

}

bool MenuBusyThrobber::Ready() const {
    return m_segments.size() >= 2 && m_colourLerp.KeyCount() > 0 && std::ranges::count(m_segments, Ref<Graphic>()) == 0;
}

void MenuBusyThrobber::OnEnable() {
    if (!Ready()) return;
    for (const Ref<Graphic>& segment : m_segments) segment->SetColour(m_dimmedColour);
    if (m_playOnAwake) ThrobberStart();
}

void MenuBusyThrobber::ThrobberStart() {
    // Done before the early return, so a start during the last round cancels a pending stop.
    m_stop = false;
    if (m_playing || !Active() || !Ready()) return;
    m_glows.resize(m_segments.size());
    // The time between two segments: with a multiplier of 5 and 5 segments it is 5 / 5 / 5 = 0.2
    // seconds, so a round takes one second.
    m_playing = StartRoutine(Sweep(oneRoundASecond / m_speedMultiplier / m_segments.size()));
}

Routine MenuBusyThrobber::Sweep(float interval) {
    const int last = int(m_segments.size()) - 1;
    for (int index = 0, direction = 1;; index += direction) {
        // An overlap of 1 makes a glow last two intervals, so it is still fading when the next
        // segment lights up.
        if (!m_glows[index]) m_glows[index] = StartRoutine(Glow(m_segments[index], interval * (1 + m_overlap)));
        if (index == (direction > 0 ? last : 0)) {
            if (m_stop) co_return;
            // With three segments, ping-pong visits 0, 1, 2, 1, 0. Otherwise the index becomes -1,
            // and the loop's increment brings it back to 0.
            if (m_pingPong) direction = -direction;
            else index = -1;
        }
        co_await Seconds(interval);
    }
}

Routine MenuBusyThrobber::Glow(Ref<Graphic> segment, float duration) {
    const float length = QVUIEffectManager::GetCurveEndTime(m_colourLerp);
    for (float time = 0; time <= duration; time += Clock::FrameTime()) {
        const float glow = m_colourLerp.Evaluate(InverseLerp(0, duration, time) * length);
        segment->SetColour(Lerp(m_dimmedColour, m_litColour, glow));
        co_await NextFrame();
    }
    // The loop can end before the curve's last point is shown, so the dimmed colour is set
    // explicitly.
    segment->SetColour(m_dimmedColour);
}

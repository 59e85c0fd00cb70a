#include "engine/animation/ClipState.h"
#include "engine/animation/ClipMixer.h"
#include "engine/maths/Scalar.h"

namespace engine {

ClipState::ClipState(ClipMixer& mixer, std::string name, Ref<Clip> clip) : m_mixer(mixer), m_name(std::move(name)) {
    SetClip(clip);
}

void ClipState::SetClip(Ref<Clip> clip) {
    Stop();
    m_clip = clip;
    m_length = clip ? clip->Length() : 0;
    m_targets.clear();
}

void ClipState::SetTime(float seconds) {
    m_timeWritten = !m_enabled;
    if (seconds == Time() || !std::isfinite(seconds)) return;
    m_time = seconds;
    m_justPlaced = true;
    m_covered.reset();
}

float ClipState::NormalisedTime() const {
    if (m_length > 0) return float(m_time / m_length);
    return m_justPlaced ? 0 : 1;
}

Wrap ClipState::GetWrap() const { return m_wrap ? *m_wrap : m_clip ? m_clip->GetWrap() : Wrap::Once; }

void ClipState::SetEnabled(bool enabled) {
    if (enabled == m_enabled) return;
    m_enabled = enabled;
    m_covered.reset();
    if (!enabled) return FadeTo(m_weight, 0);
    m_timeWritten = false;
    m_mixer.Wake(*this);
}

void ClipState::Start() {
    if (m_enabled) return;
    if (!m_timeWritten) m_time = 0;
    m_justPlaced = true;
    m_weight = 0;
    SetEnabled(true);
}

void ClipState::Stop() {
    SetEnabled(false);
    m_time = 0;
    m_justPlaced = true;
    m_timeWritten = false;
}

void ClipState::FadeTo(float weight, float seconds) {
    m_goalWeight = weight;
    m_fadeLeft = seconds;
    m_stopsAfterFade = false;
    if (seconds <= 0) m_weight = weight;
}

void ClipState::FadeOut(float seconds) {
    if (seconds <= 0) return Stop();
    // Don't lengthen a fade-out that is already running: the clip would never stop if FadeOut was called in every
    // frame.
    FadeTo(0, m_stopsAfterFade ? std::min(seconds, m_fadeLeft) : seconds);
    m_stopsAfterFade = true;
}

void ClipState::Advance(float seconds) {
    AdvanceFade(std::abs(seconds));
    const double step = double(seconds) * m_speed;
    if (!m_enabled || step == 0 || !std::isfinite(step)) return;

    Stretch stretch{m_time, m_time + step, std::exchange(m_justPlaced, false), step < 0};
    if (!Loops()) {
        stretch.reachesEnd = stretch.backwards ? stretch.to <= 0 : stretch.to >= m_length;
        stretch.from = Clamp(stretch.from, 0, m_length);
        stretch.to = Clamp(stretch.to, 0, m_length);
    }
    m_time = stretch.to;
    m_covered = stretch;
}

void ClipState::AdvanceFade(float seconds) {
    if (m_fadeLeft <= 0) return;
    m_weight = Lerp(m_weight, m_goalWeight, seconds / m_fadeLeft);
    m_fadeLeft -= seconds;
    if (m_fadeLeft <= 0 && m_stopsAfterFade) Stop();
}

void ClipState::FinishFrame() {
    if (!m_covered) return;
    const Stretch stretch = *m_covered;
    if (m_clip && !m_clip->Events().empty() && !FireEvents(stretch)) return;
    m_covered.reset();
    if (stretch.reachesEnd && GetWrap() == Wrap::Once) SetEnabled(false);
}

// Calls the clip's events in `stretch`, the time span that was just played. Returns false if the clip was stopped or
// its time was changed, for example by an event.
bool ClipState::FireEvents(Stretch stretch) {
    const Ref<ClipState> self = this;
    const Ref<Clip> clip = m_clip;
    const std::span<const ClipEvent> events = clip->Events();
    const double direction = stretch.backwards ? -1 : 1, length = m_length;

    // Returns which repetition of the loop plays at this time, from 0. At the moment between two repetitions, returns
    // the one that begins.
    const auto passAt = [&](double time) {
        return stretch.backwards ? std::ceil(time / length) - 1 : std::floor(time / length);
    };
    const double firstPass = Loops() ? passAt(stretch.from) : 0, lastPass = Loops() ? passAt(stretch.to) : 0;
    // Limits the events that a clip calls in one frame. An extremely short clip that loops could call millions.
    constexpr std::size_t mostCalls = 1000;
    const double mostPasses = 1 + double(mostCalls / events.size());
    const int passes = TruncateToInt(std::min((lastPass - firstPass) * direction + 1, mostPasses));
    for (int count = 0; count < passes; ++count) {
        const double pass = firstPass + count * direction;
        for (std::size_t i = 0; i < events.size(); ++i) {
            const ClipEvent& event = events[stretch.backwards ? events.size() - 1 - i : i];
            if (!stretch.Covers(pass * length + event.time)) continue;
            if (!m_mixer.HearsEvents()) return false;
            event.SendTo(m_mixer.GetObject());
            if (!self || !clip || !m_covered) return false;
        }
    }
    return true;
}

bool ClipState::Stretch::Covers(double time) const {
    if (time == from) return withStart;
    return backwards ? time < from && time >= to : time > from && time <= to;
}

float ClipState::PoseTime() const {
    return float(Loops() ? m_time - std::floor(m_time / m_length) * m_length : Clamp(m_time, 0, m_length));
}

}

/*
 * Drives a ClipPlayer's clips by hand with unscaled time. Play selects and rewinds a state, then
 * UnscaledUpdate advances m_elapsedTime, sends the events that are due, shows the pose and checks
 * for the end. m_playing decides whether updates do anything, and m_currentState must be set while
 * it is true. Events and the completion callback may call Play or Stop themselves, so the state is
 * checked again after each event and tidied up before the callback.
 */
#include "common/ui/timing/UnscaledTimeAnimation.h"
#include "core/logging/QVOutput.h"
#include "engine/animation/Clip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/animation/ClipState.h"
#include <utility>

REGISTER_TYPE(UnscaledTimeAnimation);

ClipPlayer& UnscaledTimeAnimation::Player() const { return m_animation ? *m_animation : GetObject().Get<ClipPlayer>(); }

Ref<Clip> UnscaledTimeAnimation::DefaultClip() const { return Player().DefaultClip(); }

void UnscaledTimeAnimation::OnEnable() {
    if (m_playOnEnable) Play(Player().DefaultName());
}

void UnscaledTimeAnimation::OnStart() {
    m_animationInitialised = true;
    Player().SetPlaysAutomatically(false);
    Player().StopAll();
    // A Play that came before this point did not show its pose. It is shown now, after the
    // player's own playback has been stopped.
    if (m_playing) SampleAnimation(*m_currentState);
}

void UnscaledTimeAnimation::OnDisable() {
    if (m_stopOnDisable && m_currentState) Stop(m_currentState);
}

void UnscaledTimeAnimation::Play(std::string_view stateName, std::function<void()> onComplete) {
    // This also clears m_playing, so nothing plays if the new name is not found.
    if (m_currentState) Stop(m_currentState);
    // Lets FireAnimationEvents notice that an event called Play, even if it restarted the same
    // clip.
    ++m_playCount;
    m_currentState = Player().State(stateName);
    if (!m_currentState)
        return QVOutput::LogError(
            "UnscaledTimeAnimation::Play() Attempting to play an animation which cannot be found ({})", stateName);

    Rewind();
    m_onCompleteCallback = std::move(onComplete);
    m_playing = true;
    if (m_animationInitialised) SampleAnimation(*m_currentState);
}

void UnscaledTimeAnimation::Stop(std::string_view stateName) {
    if (const Ref<ClipState> state = Player().State(stateName)) return Stop(state);
    QVOutput::LogError(
        "UnscaledTimeAnimation::Stop(string) Attempting to stop an AnimationState which does not exist ({}).",
        stateName);
}

void UnscaledTimeAnimation::Stop(Ref<ClipState> state) {
    if (!state)
        return QVOutput::LogError(
            "UnscaledTimeAnimation::Stop(AnimationState) Attempting to stop an AnimationState which is null.");
    state->SetTime(0);
    m_playing = false;
}

// The order matters: Sample shows the last pose, then Stop sets the time back to 0 without
// sampling, so the last pose stays visible.
void UnscaledTimeAnimation::StopAtEnd(std::string_view stateName) {
    Sample(stateName, 1);
    Stop(stateName);
}

void UnscaledTimeAnimation::Sample(std::string_view stateName, float normalisedTime) {
    const Ref<ClipState> state = Player().State(stateName);
    if (!state)
        return QVOutput::LogError(
            "UnscaledTimeAnimation::Sample() Attempting to sample an animation which cannot be found ({})", stateName);
    state->SetNormalisedTime(normalisedTime);
    SampleAnimation(*state);
}

// Shows the clip's pose at its current time. The clip is enabled only for that moment; otherwise the ClipPlayer would
// advance the clip in game time.
void UnscaledTimeAnimation::SampleAnimation(ClipState& state) const {
    state.SetEnabled(true);
    state.SetWeight(1);
    Player().Sample();
    state.SetEnabled(false);
    state.SetWeight(0);
}

void UnscaledTimeAnimation::UnscaledUpdate(float delta) {
    if (!m_playing) return;
    m_elapsedTime += delta;
    // After a stop or a switch, m_elapsedTime and m_currentState may belong to another playback,
    // so this update must not continue with them.
    if (!FireAnimationEvents()) return;

    m_currentState->SetTime(m_elapsedTime);
    SampleAnimation(*m_currentState);
    m_previousTime = m_elapsedTime;
    if (m_elapsedTime >= m_currentState->Length()) ReachEnd();
}

// Sends the clip's events whose time has come. Returns false if an event has stopped the clip or started another clip.
bool UnscaledTimeAnimation::FireAnimationEvents() {
    const int play = m_playCount;
    for (const ClipEvent& event : m_currentState->GetClip()->Events()) {
        // Leaving the loop here relies on the events being sorted by time.
        if (event.time > m_elapsedTime) break;
        // Sends events after m_previousTime, up to and including m_elapsedTime. If an update goes
        // from 0.48 to 0.5, an event at 0.5 is sent now and not again in the next update.
        if (event.time > m_previousTime) event.SendTo(GetObject());
        if (!m_playing || m_playCount != play) return false;
    }
    return true;
}

void UnscaledTimeAnimation::Rewind() {
    // A value below 0 lets an event at time 0 pass the test "later than m_previousTime" in the
    // first update.
    m_previousTime = -1;
    m_elapsedTime = 0;
    m_currentState->SetTime(0);
}

void UnscaledTimeAnimation::ReachEnd() {
    const Wrap wrap = m_currentState->GetWrap();
    // A looping clip starts again from exactly 0, and its completion callback is not called.
    if (wrap == Wrap::Loop) return Rewind();
    if (wrap != Wrap::Once)
        return QVOutput::LogError("UnscaledTimeAnimation::UnscaledUpdate() Animation Wrap Mode is not handled.");

    Stop(m_currentState);
    // The callback is moved out before it is called, so it can call Play with a new callback
    // without replacing the function that is running.
    if (const auto onComplete = std::exchange(m_onCompleteCallback, {})) onComplete();
}

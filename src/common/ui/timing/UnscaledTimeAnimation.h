#pragma once

#include <functional>
#include <string_view>

#include "common/ui/timing/UnscaledTimeBase.h"

namespace engine {
class Clip;
class ClipPlayer;
class ClipState;
}

// Plays the clips of a clip player in real time, one at a time, and sends their events to its own object.
class UnscaledTimeAnimation : public UnscaledTimeBase {
public:
    Ref<ClipState> CurrentState() const { return m_currentState; }
    bool IsPlaying() const { return m_playing; }
    Ref<Clip> DefaultClip() const;

    // A play that is stopped never completes.
    void Play(std::string_view stateName, std::function<void()> onComplete = {});
    void Stop(std::string_view stateName); // the pose stays as it is
    void Stop(Ref<ClipState> state);
    void StopAtEnd(std::string_view stateName);
    void Sample(std::string_view stateName, float normalisedTime);

    void Action_Play(std::string_view stateName) { Play(stateName); }
    void Action_Stop(std::string_view stateName) { Stop(stateName); }

protected:
    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;
    void UnscaledUpdate(float delta) override;

private:
    ClipPlayer& Player() const;
    void SampleAnimation(ClipState& state) const;
    bool FireAnimationEvents();
    void Rewind();
    void ReachEnd();

    // Authored
    Ref<ClipPlayer> m_animation; // else that of its object
    bool m_playOnEnable = false, m_stopOnDisable = true;

    Ref<ClipState> m_currentState;
    std::function<void()> m_onCompleteCallback;
    float m_previousTime = -1, m_elapsedTime = 0;
    int m_playCount = 0;
    bool m_playing = false, m_animationInitialised = false;

    DESCRIBE(UnscaledTimeAnimation, UnscaledTimeBase, m_animation, m_playOnEnable, m_stopOnDisable, IsPlaying,
             Action_Play, Action_Stop)
};

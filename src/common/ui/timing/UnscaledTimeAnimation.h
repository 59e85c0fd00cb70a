#pragma once

#include "common/ui/timing/UnscaledTimeBase.h"
#include <functional>
#include <string_view>

namespace engine {
class Clip;
class ClipPlayer;
class ClipState;
}

// Plays the clips of a ClipPlayer in real time, one at a time. Events in the clips call functions of the components on
// this object.
class UnscaledTimeAnimation : public UnscaledTimeBase {
public:
    Ref<ClipState> CurrentState() const { return m_currentState; }
    bool IsPlaying() const { return m_playing; }
    Ref<Clip> DefaultClip() const;

    // If the clip is stopped, `onComplete` is not called.
    void Play(std::string_view stateName, std::function<void()> onComplete = {});
    void Stop(std::string_view stateName); // the object keeps its pose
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

    Ref<ClipPlayer> m_animation; // if null, the ClipPlayer on the same object is used
    bool m_playOnEnable = false, m_stopOnDisable = true;

    Ref<ClipState> m_currentState;
    std::function<void()> m_onCompleteCallback;
    float m_previousTime = -1, m_elapsedTime = 0;
    int m_playCount = 0;
    bool m_playing = false, m_animationInitialised = false;

    DESCRIBE(UnscaledTimeAnimation, UnscaledTimeBase, m_animation, m_playOnEnable, m_stopOnDisable, IsPlaying,
             Action_Play, Action_Stop)
};

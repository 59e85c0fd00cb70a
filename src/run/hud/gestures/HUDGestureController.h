#pragma once
#include "core/Engine.h"

namespace engine {
class Image;
class Rectangle;
class SoundClip;
}

// A prompt for one swipe: a hand slides across a row of chevrons, which light up one after the other.
class HUDGestureController : public Component {
public:
    ENUMERATION(GestureDirection, Up, Down, Left, Right)

    void PlayGesture(GestureDirection direction);
    void PlayGestureUp() { PlayGesture(GestureDirection::Up); }
    void PlayGestureDown() { PlayGesture(GestureDirection::Down); }
    void PlayGestureLeft() { PlayGesture(GestureDirection::Left); }
    void PlayGestureRight() { PlayGesture(GestureDirection::Right); }

    void SetDirection(GestureDirection direction);
    void StartGestureAnimation();
    void Repeat() { m_looping = true; } // repeats the current animation until FinishGestureAnimation() is called
    void FinishGestureAnimation();
    void GestureDuration(float duration); // sets the length of the animation; ignored while the animation is playing
    bool IsPlaying() const { return m_playing; }

protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    bool IsUsable() const;
    Routine PlayPasses();
    void Pose(float time) const;

    void Event_TutorialGestureComplete();
    void Event_PauseGameState(bool paused) { m_paused = paused; }

    Ref<Object> m_gestureRoot, m_chevronRoot; // the chevrons are turned in the swipe's direction
    std::vector<Ref<Image>> m_chevrons;
    Ref<Rectangle> m_pointerRoot;
    Curve m_chevronAlphaOverTime, m_pointerAlphaOverTime; // the curves are stretched to the length of the animation
    GestureDirection m_gestureDirection = GestureDirection::Right;
    bool m_playOnEnable = false, m_shouldLoop = false;
    float m_animationDuration = 1, m_chevronOverlap = 0.5f;
    Ref<SoundClip> m_gestureAudio;
    CallbackList<> m_onSwipeGestureFinished;

    Ref<Image> m_pointerImage;
    Vector2 m_way;
    bool m_playing = false, m_looping = false, m_paused = false;

    DESCRIBE(HUDGestureController, Component, m_gestureRoot, m_chevronRoot, m_chevrons, m_pointerRoot,
             m_chevronAlphaOverTime, m_pointerAlphaOverTime, m_gestureDirection, m_playOnEnable, m_shouldLoop,
             m_animationDuration, m_chevronOverlap, m_gestureAudio, m_onSwipeGestureFinished, PlayGestureUp,
             PlayGestureDown, PlayGestureLeft, PlayGestureRight, StartGestureAnimation, FinishGestureAnimation)
};

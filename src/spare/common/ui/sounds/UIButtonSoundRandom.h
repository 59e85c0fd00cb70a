/*
 * Translates the button's hover, press and click events into triggers and hands them to PlayFor,
 * which ignores those that differ from the chosen trigger.
 */
#pragma once
#include "core/Engine.h"
#include <vector>

namespace engine {
class SoundClip;
}

// Plays a random sound when its button is touched, but at most one sound every `cooldown` seconds.
class UIButtonSoundRandom : public Component {
public:
    ENUMERATION(Trigger, OnClick, OnMouseOver, OnMouseOut, OnPress, OnRelease)

    bool CanPlay() const { return Clock::Time() >= m_lastPlayTime + cooldown; }
    void OnHover(bool over) { PlayFor(over ? Trigger::OnMouseOver : Trigger::OnMouseOut); }
    void OnPress(bool pressed) { PlayFor(pressed ? Trigger::OnPress : Trigger::OnRelease); }
    void OnClick() { PlayFor(Trigger::OnClick); }

private:
    void PlayFor(Trigger happened);

    std::vector<Ref<SoundClip>> audioClips;
    Trigger trigger = Trigger::OnClick;
    float cooldown = 1;

    // Because this starts at 0, the first sound can play once Clock::Time() has reached
    // `cooldown`.
    double m_lastPlayTime = 0;
    // Index into audioClips. No draw can equal -1, so the first one is used as it is.
    int m_lastPlayedID = -1;

    DESCRIBE(UIButtonSoundRandom, Component, audioClips, trigger, cooldown, OnHover, OnPress, OnClick)
};

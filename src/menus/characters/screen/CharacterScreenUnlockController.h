#pragma once
#include "core/Engine.h"

namespace engine {
class Animator;
class Clip;
class ParticleEffect;
class SoundClip;
}
class CharacterCardFullSized;
class QVButton;
class QVShake;

// The overlay in which the player unlocks a character with cards. A tap reveals the character's card. The animation
// clips call the Event_ methods.
class CharacterScreenUnlockController : public Component {
public:
    void EnterUnlockFlow(std::string characterID);
    // The listeners are called after the player has tapped the new character's card, or has skipped the animation.
    Listeners<>& OnTappedToUnlock() { return m_onTappedToUnlock; }
    Listeners<>& OnFlowExit() { return m_onFlowExit; }

    void Action_TapToReveal();
    void Action_TapToSkip();

protected:
    void OnDisable() override;

private:
    struct Reveal {
        std::string trigger;
        Ref<Clip> clip;
        Ref<SoundClip> sound;
        Ref<ParticleEffect> particles;

        DESCRIBE(Reveal, void, trigger, clip, sound, particles)
    };

    Routine PlayFlow();
    Routine PerformAnimation(std::string trigger, Ref<Clip> clip);
    void ExitUnlockFlow();
    const Reveal& GetReveal() const;

    void Event_UnlockCharacter();
    void Event_TappedToUnlock();
    void Event_BeginCardShake();
    void Event_DisplayParticles();
    void Event_CardSheen();
    void Event_PlaySfxSwipeUp();
    void Event_PlaySfxTapToReveal();
    void Event_PlaySfxCardRevealing();

    Ref<Object> m_cardRoot, m_skipButton;
    Ref<QVButton> m_tapToRevealButton;
    Ref<QVShake> m_cardShake;
    Ref<Animator> m_animator;
    Ref<Clip> m_enterClip, m_exitClip;
    Reveal m_revealCommonRare, m_revealEpic, m_revealLegendary;
    Ref<SoundClip> m_sfxCardSwipeUp, m_sfxCardRevealing, m_sfxCardRevealingFanfare;

    Listeners<> m_onTappedToUnlock, m_onFlowExit;
    std::string m_characterID;
    Ref<CharacterCardFullSized> m_loadedCard;
    bool m_tapped = false, m_told = false; // m_told is true once m_onTappedToUnlock has been called

    DESCRIBE(CharacterScreenUnlockController, Component, m_cardRoot, m_skipButton, m_tapToRevealButton, m_cardShake,
             m_animator, m_enterClip, m_exitClip, m_revealCommonRare, m_revealEpic, m_revealLegendary, m_sfxCardSwipeUp,
             m_sfxCardRevealing, m_sfxCardRevealingFanfare, Action_TapToReveal, Action_TapToSkip, Event_UnlockCharacter,
             Event_TappedToUnlock, Event_BeginCardShake, Event_DisplayParticles, Event_CardSheen, Event_PlaySfxSwipeUp,
             Event_PlaySfxTapToReveal, Event_PlaySfxCardRevealing)
};

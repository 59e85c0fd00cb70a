#pragma once
#include "common/messages/Enumerations.h"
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

// The moment in which cards become a character: his card comes in shaded, waits for a tap, and is revealed
// with more ado the rarer he is. Its clips call the operations named Event_. An overlay of the character screen.
class CharacterScreenUnlockController : public Component {
public:
    void EnterUnlockFlow(std::string characterID);
    Listeners<>& OnTappedToUnlock() { return m_onTappedToUnlock; } // once in a flow, when he is unlocked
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

    // Authored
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
    bool m_tapped = false, m_told = false; // in this flow

    DESCRIBE(CharacterScreenUnlockController, Component, m_cardRoot, m_skipButton, m_tapToRevealButton, m_cardShake,
             m_animator, m_enterClip, m_exitClip, m_revealCommonRare, m_revealEpic, m_revealLegendary, m_sfxCardSwipeUp,
             m_sfxCardRevealing, m_sfxCardRevealingFanfare, Action_TapToReveal, Action_TapToSkip, Event_UnlockCharacter,
             Event_TappedToUnlock, Event_BeginCardShake, Event_DisplayParticles, Event_CardSheen, Event_PlaySfxSwipeUp,
             Event_PlaySfxTapToReveal, Event_PlaySfxCardRevealing)
};

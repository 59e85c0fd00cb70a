#pragma once
#include "common/localisation/LocalisedAudioClip.h"
#include "engine/sound/SoundClip.h"

// Plays the boss's voice and sound effects. The voice comes from a separate bundle, in the player's language.
class BossAudioController : public Component {
public:
    Ref<SoundClip> Music() const { return m_music; }

    void PlayIntroTauntSFX() {} // empty: the boss's entrance animation plays its own sounds
    void PlayMineTransitionSFX() { Say(m_mineTransitionSFX); }
    void PlayFlyOffSFX() { Say(m_flyOffSFX); }
    void PlayHitCharacterSFX() { Say(m_hitCharacterSFX); }
    void PlayFiringSFX() const;

    // QTE means quick-time event: the runner's attack on the boss, in which the player must swipe or tap in time.
    void PlayQTEStartSFX() { Say(m_qteStartSFX); }
    void PlayQTEAttackSFX() const { PlayAsLoudAsVoice(m_qteBossAttackSFX); }
    void PlayQTEGestureFailSFX() const { PlayAsLoudAsVoice(m_qteGestureFailSFX); }
    void PlayQTEHitSFX(int attackIndex);
    void PlayQTEDefeatedSFX();
    void PlayQTEEscape1SFX() { Say(m_qteBossEscape1VO); }
    void PlayQTEEscape2SFX() { Say(m_qteBossEscape2VO); }

protected:
    void OnEnable() override;

private:
    Routine LoadVoice();
    void Say(LocalisedAudioClip& line);
    void PlayAsLoudAsVoice(Ref<SoundClip> clip) const;

    LocalisedAudioClip m_mineTransitionSFX, m_flyOffSFX, m_hitCharacterSFX;
    LocalisedAudioClip m_qteStartSFX, m_qteHit1SFX, m_qteHit2SFX, m_qteHit3SFX;
    LocalisedAudioClip m_qteBossDefeatedVO, m_qteBossEscape1VO, m_qteBossEscape2VO;
    Ref<SoundClip> m_mineFiringSFX, m_rocketFiringSFX;
    Ref<SoundClip> m_qteHitDamage, m_qteBossAttackSFX, m_qteGestureFailSFX, m_qteBossDefeatSFX;
    Ref<SoundClip> m_music;
    float m_voiceOverVolumeMutliplier = 1;

    std::string m_bundleName;

    DESCRIBE(BossAudioController, Component, m_mineTransitionSFX, m_flyOffSFX, m_hitCharacterSFX, m_qteStartSFX,
             m_qteHit1SFX, m_qteHit2SFX, m_qteHit3SFX, m_qteBossDefeatedVO, m_qteBossEscape1VO, m_qteBossEscape2VO,
             m_mineFiringSFX, m_rocketFiringSFX, m_qteHitDamage, m_qteBossAttackSFX, m_qteGestureFailSFX,
             m_qteBossDefeatSFX, m_music, m_voiceOverVolumeMutliplier)
};

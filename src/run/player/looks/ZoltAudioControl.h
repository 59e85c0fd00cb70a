#pragma once
#include "common/AppModes.h"
#include "common/audio/RandomAudioClipPlayer.h"
#include "engine/sound/SoundClip.h"
#include "run/track/objects/SpringTV.h"
#include "shell/gestures/CartesianDir.h"

// Plays the character's sounds. Sits on the character's root object, where it also receives messages from the motion
// states.
class ZoltAudioControl : public Component {
public:
    ENUMERATION(MaterialType, Invalid = -1, Grass, Stone)
    ENUMERATION(PlayFootstepOnType, Always, JogOnly, Never)

    PlayFootstepOnType PlayFootstepsOn() const { return m_playFootstepOn; }
    void SetMaterialType(MaterialType type);
    void StartSprintAudio(MaterialType type);
    void StopSprintAudio();
    void SetSprintAudioVolume(float volume);
    void SetSprintAudioFrequencyMultiplier(float multiplier);

    void PlayRollSpinUpSFX(int boosts); // `boosts`: how many swipes have extended the roll; each raises the pitch
    void StopRollSpinUpSFX();
    void PlayRollGoSFX() { Play(m_rollGoAudioClip); }
    void PlayJumpSFX() { Play(m_jumpAudioClip); }
    void PlayHopSFX() { Play(m_hopAudioClip); }
    void PlayStrafeSFX() { Play(m_strafeAudioClip); }
    void PlaySpringSFX();
    void PlaySploshSFX() { Play(m_sploshSound); }
    void PlayDeathSFX();
    void PlayRespawnSFX();
    void PlayPowerUpMagnetPickupSFX() { Play(m_powerUpPickUpMagnetAudioClip); }
    void PlayPowerUpShieldPickupSFX() { Play(m_powerUpPickUpShieldAudioClip); }
    void PlayPowerUpX2PickupSFX() { Play(m_powerUpPickUpX2AudioClip); }
    void PlayPowerUpRingsPickupSFX() { Play(m_powerUpPickUpRingsAudioClip); }

private:
    using Sound = Ref<SoundClip>;

    void OnStart() override;
    void OnUpdate() override;
    static void Play(Sound clip);
    void StartVriskLoop();
    Routine PlaySetPieceLoop();

    // Other classes call these functions by sending a message with the function's name.
    void StartJumpAnim() { PlayJumpSFX(); }
    void StartAttackAnim() { Play(m_HomingAttackAudioClip); }
    void StartStumbleAnim() { Play(m_DamageAudioClip); }
    void OnSlam();
    void OnEnterSetPiece();
    void OnLeftSetPiece();

    void Event_ResetGameState(AppMode mode);
    void Event_OnSpringStart(SpringTV::Type) { m_nextSFXToPlay = 0; }
    void Event_OnSpringEnd();
    void Event_OnSingleSpringGestureSuccess(CartesianDir direction);
    void Event_SpringGestureSuccess() { Play(m_springGestureSuccess); }

    RandomAudioClipPlayer m_RunningOnGrass, m_RunningOnStone;
    PlayFootstepOnType m_playFootstepOn = PlayFootstepOnType::Always;
    Sound m_jumpAudioClip, m_hopAudioClip, m_strafeAudioClip, m_rollSpinUpAudioClip, m_rollGoAudioClip;
    Sound m_diveSlamAudioClipGrass, m_diveSlamAudioClipStone, m_HomingAttackAudioClip, m_DamageAudioClip, m_sploshSound;
    Sound m_powerUpPickUpMagnetAudioClip, m_powerUpPickUpShieldAudioClip, m_powerUpPickUpX2AudioClip,
        m_powerUpPickUpRingsAudioClip;
    Sound m_springAudioClip, m_boosterSpringAudioClip, m_springGestureSuccess;
    std::vector<Sound> m_springGestureSfx; // played in turn, one for each gesture
    Sound m_setPieceVriskStart, m_setPieceVriskLoop, m_setPieceVriskPad;

    MaterialType m_materialType = MaterialType::Invalid;
    RandomAudioClipPlayer* m_currentFootstepsSfx = nullptr; // points to m_RunningOnGrass or m_RunningOnStone
    bool m_vrisking = false, m_onSetPiece = false;
    Ref<Object> m_vriskActive; // sound loop of the boost
    std::size_t m_nextSFXToPlay = 0;

    DESCRIBE(ZoltAudioControl, Component, m_RunningOnGrass, m_RunningOnStone, m_playFootstepOn, m_jumpAudioClip,
             m_hopAudioClip, m_strafeAudioClip, m_rollSpinUpAudioClip, m_rollGoAudioClip, m_diveSlamAudioClipGrass,
             m_diveSlamAudioClipStone, m_HomingAttackAudioClip, m_DamageAudioClip, m_sploshSound,
             m_powerUpPickUpMagnetAudioClip, m_powerUpPickUpShieldAudioClip, m_powerUpPickUpX2AudioClip,
             m_powerUpPickUpRingsAudioClip, m_springAudioClip, m_boosterSpringAudioClip, m_springGestureSuccess,
             m_springGestureSfx, m_setPieceVriskStart, m_setPieceVriskLoop, m_setPieceVriskPad, StartJumpAnim,
             StartAttackAnim, StartStumbleAnim, OnSlam, OnEnterSetPiece, OnLeftSetPiece)
};

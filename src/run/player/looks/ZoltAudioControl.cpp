#include "run/player/looks/ZoltAudioControl.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "run/content/AudioContentManager.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/Boosters.h"

REGISTER_TYPE(ZoltAudioControl);

using Overridable = AudioContentManager::OverridableClips;

void ZoltAudioControl::OnStart() {
    EventDispatch::RegisterInterest("ResetGameState", this, &ZoltAudioControl::Event_ResetGameState);
    EventDispatch::RegisterInterest("OnSpringStart", this, &ZoltAudioControl::Event_OnSpringStart);
    EventDispatch::RegisterInterest("OnSpringEnd", this, &ZoltAudioControl::Event_OnSpringEnd);
    EventDispatch::RegisterInterest("OnSingleSpringGestureSuccess", this,
                                    &ZoltAudioControl::Event_OnSingleSpringGestureSuccess);
    EventDispatch::RegisterInterest("SpringGestureSuccess", this, &ZoltAudioControl::Event_SpringGestureSuccess);
}

void ZoltAudioControl::OnUpdate() {
    if (const bool vrisking = Zolt::IsBoosting(); std::exchange(m_vrisking, vrisking) != vrisking) {
        Audio::Stop(m_vriskActive);
        if (vrisking) {
            Play(AudioContentManager::GetAudioClip(Overridable::game_vrisking_once));
            StartVriskLoop();
        }
    }
    // Don't call Update() while all sounds are paused: it would start new footstep sounds.
    if (m_currentFootstepsSfx && !Audio::Paused()) m_currentFootstepsSfx->Update();
}

void ZoltAudioControl::StartVriskLoop() {
    m_vriskActive = Audio::PlayClip(AudioContentManager::GetAudioClip(Overridable::game_vrisking), true);
}

void ZoltAudioControl::Play(Sound clip) { Audio::PlayClip(clip, false); }

void ZoltAudioControl::Event_ResetGameState(AppMode) {
    StopSprintAudio();
    OnLeftSetPiece();
}

void ZoltAudioControl::SetMaterialType(MaterialType type) {
    if (std::exchange(m_materialType, type) != type && m_currentFootstepsSfx) StartSprintAudio(type);
}

void ZoltAudioControl::StartSprintAudio(MaterialType type) {
    if (m_currentFootstepsSfx) m_currentFootstepsSfx->EndPlaying();
    if (type == MaterialType::Grass) m_currentFootstepsSfx = &m_RunningOnGrass;
    if (type == MaterialType::Stone) m_currentFootstepsSfx = &m_RunningOnStone;
    if (m_currentFootstepsSfx) m_currentFootstepsSfx->BeginPlaying();
}

void ZoltAudioControl::StopSprintAudio() {
    if (m_currentFootstepsSfx) std::exchange(m_currentFootstepsSfx, nullptr)->EndPlaying();
}

void ZoltAudioControl::SetSprintAudioVolume(float volume) {
    if (m_currentFootstepsSfx) m_currentFootstepsSfx->SetVolume(volume);
}

void ZoltAudioControl::SetSprintAudioFrequencyMultiplier(float multiplier) {
    if (m_currentFootstepsSfx) m_currentFootstepsSfx->SetFrequencyMultiplier(multiplier);
}

void ZoltAudioControl::PlayRollSpinUpSFX(int boosts) {
    constexpr float pitchIncrease = 0.25f;
    Audio::PlayClip(m_rollSpinUpAudioClip, false, 1 + pitchIncrease * boosts, 1);
}

void ZoltAudioControl::StopRollSpinUpSFX() { Audio::Stop(m_rollSpinUpAudioClip); }

void ZoltAudioControl::PlaySpringSFX() {
    // StopAll() ends the boost's sound loop. Clear our reference to the loop, or we could later stop another sound that
    // reuses its audio source.
    m_vriskActive = {};
    Audio::StopAll();
    Play(Boosters::IsBoosterActive(PowerUpType::Booster_SpringBonus) ? m_boosterSpringAudioClip : m_springAudioClip);
}

void ZoltAudioControl::PlayDeathSFX() { Play(AudioContentManager::GetAudioClip(Overridable::game_death)); }

void ZoltAudioControl::PlayRespawnSFX() { Play(AudioContentManager::GetAudioClip(Overridable::game_revive)); }

void ZoltAudioControl::OnSlam() {
    if (m_materialType != MaterialType::Invalid)
        Play(m_materialType == MaterialType::Stone ? m_diveSlamAudioClipStone : m_diveSlamAudioClipGrass);
}

// Restarts the sound of a boost that outlasts the spring jump, because the spring has stopped all sounds.
void ZoltAudioControl::Event_OnSpringEnd() {
    OnSlam();
    if (m_vrisking && !m_vriskActive) StartVriskLoop();
}

void ZoltAudioControl::Event_OnSingleSpringGestureSuccess(CartesianDir) {
    if (!m_springGestureSfx.empty()) Play(m_springGestureSfx[m_nextSFXToPlay++ % m_springGestureSfx.size()]);
}

void ZoltAudioControl::OnEnterSetPiece() {
    if (std::exchange(m_onSetPiece, true)) return;
    Play(AudioContentManager::GetAudioClip(Overridable::game_vrisking_once));
    Play(m_setPieceVriskPad);
    StartRoutine(PlaySetPieceLoop());
}

Routine ZoltAudioControl::PlaySetPieceLoop() {
    const Ref<Object> start = Audio::PlayClip(m_setPieceVriskStart, false);
    co_await Until([&] { return !Audio::IsPlaying(start) && !Audio::Paused(); });
    Audio::PlayClip(m_setPieceVriskLoop, true);
}

void ZoltAudioControl::OnLeftSetPiece() {
    if (!std::exchange(m_onSetPiece, false)) return;
    StopRoutines();
    Audio::Stop(m_setPieceVriskStart);
    Audio::Stop(m_setPieceVriskLoop);
}

/*
 * Starts, stops and positions one effect according to the request passed in for the frame.
 */
#include "run/player/looks/ZoltParticleSystem.h"
#include "run/effects/ParticlePlayer.h"

void ZoltParticleSystem::Play() {
    m_isPlaying = true;
    if (m_particles) ParticlePlayer::Play(m_particles);
}

void ZoltParticleSystem::Update(PlayRequest request, const Object& anchor, float jumpHeight) {
    if (!m_particles) return;
    if (request == PlayRequest::Play && !m_isPlaying) Play();
    // The exchange clears the flag, so repeated DoNotPlay requests stop the effect once.
    if (request == PlayRequest::DoNotPlay && std::exchange(m_isPlaying, false)) m_particles->Stop();
    // The effect keeps following the anchor until it has run out by itself.
    if (request == PlayRequest::FinishCurrentPlay && m_isPlaying) m_isPlaying = m_particles->IsPlaying();
    if (!m_isPlaying) return;
    const Vector3 place = anchor.Position() - anchor.Up() * (m_stickToGround ? jumpHeight : 0);
    m_particles->GetObject().SetPose(place, LookRotation(-anchor.Forward(), anchor.Up()));
}

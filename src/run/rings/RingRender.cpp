#include "run/rings/RingRender.h"
#include "common/AppModes.h"
#include "common/audio/Audio.h"
#include "common/audio/Pitches.h"
#include "common/events/EventDispatch.h"
#include "run/content/AudioContentManager.h"
#include "run/effects/ParticlePlayer.h"
#include "run/player/Zolt.h"
#include "run/powerups/monitors/MagnetMonitor.h"
#include "run/rings/RingGenerator.h"

REGISTER_TYPE(RingRender);

namespace {

constexpr float magnetReach = 20, magnetPullSeconds = 0.6f;
constexpr Vector3 magnetTargetOffset{0, 0.5f, 0};
// Rings become smaller on their way to the runner, and lost rings are small too. Otherwise, they would hide the runner.
constexpr float sizeOnArrival = 0.5f, lostRingSize = 0.6f;
// Distances from the camera between which a ring shrinks to nothing.
constexpr float shrinksFrom = 6.5f, shrinksTo = 3;
constexpr float chimeVolume = 0.4f;
constexpr float shortestPause = 0.08f; // in seconds; sounds in quicker succession would merge into a hum

// Rounds the pitch down to a note of the musical scale.
float OnScale(float pitch) {
    int step = 0;
    while (PitchOfStep(step + 1) <= pitch) ++step;
    return PitchOfStep(step);
}

float PullProgress(const RingSequence::Ring& ring) { return Clamp01(ring.magnetismTime / magnetPullSeconds); }

void Pull(RingSequence::Ring& ring, Vector3 target) {
    ring.forceCollection = ring.magnetismTime > magnetPullSeconds;
    if (!ring.owningObject) return;
    ring.position = Lerp(ring.owningObject->ToWorld(ring.localPosition), target, PullProgress(ring));
    ring.magnetismTime += Clock::FrameTime();
}

}

void RingRender::OnStart() {
    m_ringGenerator = GetObject().Get<RingGenerator>();
    m_pickupSfxPitch = m_pickupSfxPitchMin;
    EventDispatch::RegisterInterest("StartGameState", this, &RingRender::Event_StartGameState);
    EventDispatch::RegisterInterest("DisableGameState", this, &RingRender::Event_DisableGameState);
    EventDispatch::RegisterInterest("ResetGameState", this, &RingRender::Event_ResetGameState,
                                    EventDispatch::Priority::Lowest);
    EventDispatch::RegisterInterest("OnVriskMeterFilled", this, &RingRender::Event_OnVriskMeterFilled);
    EventDispatch::RegisterInterest("OnVriskMeterEmpty", this, &RingRender::Event_OnVriskMeterEmpty);
    StartRoutine(CreatePools());
}

Routine RingRender::CreatePools() {
    co_await ParticlePlayer::WaitOnInstance();
    const Ref<ParticleEffect> source = ParticlePlayer::GetParticleSystem("Collect Ring Effect");
    if (!source) co_return;
    m_pickUpEffectPool = {source};
    while (std::ssize(m_pickUpEffectPool) < m_pickUpEffectPoolSize)
        m_pickUpEffectPool.push_back(CopyOf(*source, source->GetObject().Parent()));
}

void RingRender::OnUpdate() {
    if (const Ref<Object> runner = Zolt::Transform()) {
        const Vector3 position = runner->Position();
        CarryEffects(position - std::exchange(m_lastRunnerPosition, position));
        if (m_magnetPermitted) UpdateMagnetism(position + magnetTargetOffset);
    }
    ShowCollections();
}

void RingRender::UpdateMagnetism(Vector3 target) {
    const bool attracting = MagnetMonitor::IsRunnerAttracting();
    // Without a magnet, continue only while rings are still flying to the runner.
    if (!attracting && !m_ringsInFlight) return;
    m_ringsInFlight = false;
    for (const auto& sequence : m_ringGenerator->GetSequences()) {
        if (!sequence->Collectable()) continue;
        for (RingSequence::Ring& ring : sequence->Rings()) {
            if (!ring.occupied) continue;
            if (attracting && !ring.isMagnetised && SquaredLength(ring.position - target) < magnetReach * magnetReach)
                ring.Magnetise();
            if (!ring.isMagnetised) continue;
            Pull(ring, target);
            m_ringsInFlight = true;
        }
    }
}

void RingRender::ShowCollections() {
    bool anyCollected = false;
    for (const auto& sequence : m_ringGenerator->GetSequences()) {
        if (!sequence->RingsCollected()) continue;
        for (const RingSequence::Ring& ring : sequence->Rings())
            if (ring.collected) PlayPickUpEffect(ring);
        sequence->ClearCollection();
        anyCollected = true;
    }
    if (anyCollected) PlayPickUpAudio();
}

// Moves the pick-up effects along with the runner. Otherwise they would be behind the camera before they are visible.
void RingRender::CarryEffects(Vector3 movement) {
    for (const Ref<ParticleEffect>& effect : m_pickUpEffectPool) {
        Object& object = effect->GetObject();
        if (object.SwitchedOn()) object.SetPosition(object.Position() + movement * m_pickUpEffectCarry);
    }
}

void RingRender::PlayPickUpEffect(const RingSequence::Ring& ring) {
    if (m_pickUpEffectPool.empty()) return;
    const Ref<ParticleEffect> effect = m_pickUpEffectPool[m_currentPickUpEffect++ % m_pickUpEffectPool.size()];
    effect->GetObject().SetPosition(ring.position);
    ParticlePlayer::Play(effect, ParticlePlayer::Important::Yes);
}

void RingRender::PlayPickUpAudio() {
    const float gap = float(Clock::Time() - std::exchange(m_lastPickupTime, Clock::Time()));
    m_pickupSfxPitch += gap * (m_pickupSfxPitchMax - m_pickupSfxPitchMin) / m_pickupSfxPitchChangeDuration;
    if (gap > m_pickupSfxPitchChangeGapSeconds || m_pickupSfxPitch >= m_pickupSfxPitchMax)
        m_pickupSfxPitch = m_pickupSfxPitchMin;

    if (Clock::Time() - m_lastSfxTime < shortestPause) return;
    m_lastSfxTime = Clock::Time();
    const float tone = OnScale(m_pickupSfxPitch);
    if (m_playChime && !m_pickUpAudioClipAlt.empty())
        Audio::PlayClip(m_pickUpAudioClipAlt[m_nextChime++ % m_pickUpAudioClipAlt.size()], false, tone, chimeVolume);
    Audio::PlayClip(AudioContentManager::GetAudioClip(AudioContentManager::OverridableClips::game_gold_ring_collect),
                    false, tone, 1);
}

void RingRender::AddDraws(DrawList& list) {
    if (!m_ringGenerator || !m_ringMesh) return;
    Draw draw{.mesh = m_ringMesh.Get(), .range = m_ringMesh->SubMesh(0), .material = m_ringMaterial.Get()};
    const Vector3 eye = list.GetView().position;
    const float spin = float(std::fmod(Clock::Time() * m_spinSpeed, 360));

    for (const auto& sequence : m_ringGenerator->GetSequences()) {
        if (!sequence->RingsAvailable() || !sequence->IsNear(eye, m_renderDistance)) continue;
        const float fullSize = sequence->Collectable() ? 1 : lostRingSize;
        float angle = spin;
        for (const RingSequence::Ring& ring : sequence->Rings()) {
            angle -= m_spinLag;
            if (!ring.occupied) continue;
            const float distance = Distance(eye, ring.position);
            // Rings grow when they come into view, and shrink again close to the camera.
            const float size = InverseLerp(m_renderDistance, 0.9f * m_renderDistance, distance) *
                               InverseLerp(shrinksTo, shrinksFrom, distance) *
                               Lerp(fullSize, sizeOnArrival, PullProgress(ring));
            if (size == 0) continue;
            draw.matrix =
                MakeMatrix(ring.position, ring.orientation * FromAxisAngle(Direction::up, angle), Vector3(size));
            list.Add(draw);
        }
    }
}

void RingRender::Event_StartGameState(AppMode mode) {
    if (mode == AppMode::Game) m_magnetPermitted = true;
}

void RingRender::Event_ResetGameState(AppMode) {
    m_magnetPermitted = false;
    m_playChime = true;
    m_lastPickupTime = m_lastSfxTime = 0;
    m_pickupSfxPitch = m_pickupSfxPitchMin;
}

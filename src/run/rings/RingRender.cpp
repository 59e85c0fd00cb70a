#include "run/rings/RingRender.h"
#include "common/AppModes.h"
#include "common/audio/Audio.h"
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
constexpr int frameCount = 16, framesPerRow = 4;
// Seen from behind, a ring fades out between these distances behind the runner. Otherwise, passed rings would fill the
// lower edge of the screen.
constexpr float opaqueBehind = 0.2f, invisibleBehind = 1.5f;
// Seen from the front or side, as in boss battles, a ring fades out between these distances from the camera. Otherwise,
// lost rings would hide the runner and the boss.
constexpr float opaqueUntil = 6.5f, invisibleFrom = 4.6f;
constexpr float lostRingOpacity = 0.5f; // lost rings can't be picked up, and must not hide the hazards behind them
constexpr float chimeVolume = 0.4f;

void Pull(RingSequence::Ring& ring, Vector3 target) {
    // If the ring's piece of track has disappeared behind the runner, collect the ring at once.
    ring.forceCollection = !ring.owningObject || ring.magnetismTime > magnetPullSeconds;
    if (!ring.owningObject) return;
    const float progress = Clamp01(ring.magnetismTime / magnetPullSeconds);
    ring.position = Lerp(ring.owningObject->ToWorld(ring.localPosition), target, progress);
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
    const Ref<Object> runner = Zolt::Transform();
    if (runner && m_magnetPermitted) UpdateMagnetism(runner->Position() + magnetTargetOffset);
    ShowCollections();
    UpdateBillboardFrame();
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

    if (m_playChime) Audio::PlayClip(m_pickUpAudioClipAlt, false, m_pickupSfxPitch, chimeVolume);
    Audio::PlayClip(AudioContentManager::GetAudioClip(AudioContentManager::OverridableClips::game_gold_ring_collect),
                    false, 1);
}

void RingRender::UpdateBillboardFrame() {
    const int frame = int(Clock::Time() * m_billboardFps) % frameCount;
    if (frame == m_billboardFrame) return; // the mesh is uploaded again after each change
    m_billboardFrame = frame;
    const Vector2 cell(frame % framesPerRow, frame / framesPerRow);
    for (Vertex& vertex : m_panelRingMesh->Edit().vertices)
        vertex.uv = (cell + Vector2(vertex.position.x > 0, vertex.position.y > 0)) / float(framesPerRow);
}

void RingRender::AddDraws(DrawList& list) {
    if (!m_ringGenerator) return;
    const Vector3 eye = list.GetView().position;
    const Ref<Object> runner = Zolt::Transform(); // null in the scene "track", where only the camera moves
    const Vector3 centre = runner ? runner->Position() : eye;
    const Vector3 ahead = runner ? runner->Forward() : Vector3();
    const bool seenFromBehind = Dot(centre - eye, ahead) > 2; // not from the side
    Draw draw{
        .mesh = m_panelRingMesh.Get(), .range = m_panelRingMesh->Whole(), .material = m_animatedRingMaterial.Get()};
    for (const auto& sequence : m_ringGenerator->GetSequences()) {
        if (!sequence->RingsAvailable() || !sequence->IsNear(centre, m_maxSqRenderDistance)) continue;
        for (const RingSequence::Ring& ring : sequence->Rings()) {
            if (!ring.occupied) continue;
            const Vector3 fromCamera = ring.position - eye;
            draw.matrix = MakeMatrix(ring.position, LookRotation(fromCamera), Vector3(m_ringBillBoardSize));
            draw.tint.a = seenFromBehind
                              ? InverseLerp(invisibleBehind, opaqueBehind, Dot(centre - ring.position, ahead))
                              : InverseLerp(invisibleFrom, opaqueUntil, Length(fromCamera));
            if (!sequence->Collectable()) draw.tint.a *= lostRingOpacity;
            if (draw.tint.a > 0) list.Add(draw);
        }
    }
}

void RingRender::Event_StartGameState(AppMode mode) {
    if (mode == AppMode::Game) m_magnetPermitted = true;
}

void RingRender::Event_ResetGameState(AppMode) {
    m_magnetPermitted = false;
    m_playChime = true;
    m_lastPickupTime = 0;
    m_pickupSfxPitch = m_pickupSfxPitchMin;
}

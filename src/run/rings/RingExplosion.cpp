#include "run/rings/RingExplosion.h"
#include "common/audio/Audio.h"
#include "common/events/EventDispatch.h"
#include "engine/maths/CosmeticChance.h"
#include "progress/wallets/RingStorage.h"
#include "run/bosses/BossBattleSystem.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/rings/RingBounceFake.h"
#include "run/rings/RingBouncePhysics.h"
#include "run/rings/RingGenerator.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(RingExplosion);

namespace {
// Lost rings fly in the direction that the track has at this distance ahead of the runner.
constexpr float lookAhead = 5;
constexpr float backwardThrow = -0.3f;
constexpr float followRate = 15; // how quickly a ring follows its rigid body; a low value looks smoother
}

void RingExplosion::OnStart() {
    InitialiseExplosionPool();
    // Highest priority: read the number of held rings before the RingStorage sets it to 0.
    EventDispatch::RegisterInterest("OnRingExplosion", this, &RingExplosion::Event_OnRingExplosion,
                                    EventDispatch::Priority::Highest);
    EventDispatch::RegisterInterest("OnZoltDeath", this, &RingExplosion::Event_OnZoltDeath);
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &RingExplosion::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnBossBattlePhaseStart", this, &RingExplosion::Event_OnBossBattlePhaseStart);
}

void RingExplosion::InitialiseExplosionPool() {
    RingGenerator& generator = GetObject().Get<RingGenerator>();
    const int ringCount = std::min(m_explosionRingCount, generator.MaximumSequenceLength());
    while (std::ssize(m_explosions) < m_explosionPoolCount) {
        const Ref<RingSequence> sequence = generator.GetReservedSequence();
        if (!sequence) return;
        m_explosions.push_back({sequence, MakeBounces(ringCount)});
        ShutdownExplosion(m_explosions.back());
    }
}

std::vector<std::unique_ptr<RingBounce>> RingExplosion::MakeBounces(int count) {
    const bool withBodies = m_ringBody && FeatureSupport::IsSupported("Physics Based Collision");
    std::vector<std::unique_ptr<RingBounce>> bounces(count);
    for (auto& bounce : bounces) {
        if (withBodies) bounce = std::make_unique<RingBouncePhysics>(CopyOf(*m_ringBody, Ref(GetObject())));
        else bounce = std::make_unique<RingBounceFake>();
    }
    return bounces;
}

void RingExplosion::OnUpdate() {
    for (Explosion& explosion : m_explosions) {
        if (!explosion.active) continue;
        explosion.lifeTime += Clock::FrameTime();
        UpdateRingPositions(explosion);
        if (!m_countDownsDisabled && explosion.lifeTime > m_resetTimeOut) ShutdownExplosion(explosion);
    }
}

// Returns an explosion that isn't in use, or else the oldest one.
RingExplosion::Explosion& RingExplosion::FindFreeExplosion() {
    return *std::ranges::max_element(
        m_explosions, {}, [](const Explosion& explosion) { return explosion.active ? explosion.lifeTime : infinity; });
}

void RingExplosion::TriggerExplosion(Explosion& explosion) {
    ShutdownExplosion(explosion);
    explosion.active = true;
    explosion.lifeTime = 0;

    const ZoltSplineTracker& runner = *Zolt::Tracker();
    const Ref<Object> bone = Zolt::FindBone(m_ringExplosionSource);
    const Vector3 source = (bone ? *bone : runner.GetObject()).Position();
    const Vector3 forward = CalculateForwardImpulse();
    for (const auto& bounce : explosion.bounces | std::views::take(RingStorage::HeldRings())) {
        bounce->EnableBounce(true);
        bounce->ResetBounce(source, runner.Speed(), forward);
        const Quaternion turn = FromAxisAngle(Direction::up, CosmeticChance().NextFloat(0, 360));
        explosion.sequence->AddRing(source, turn, {}, {}, runner.GetObject(), RingSequence::NoStreak, 0);
    }
    Audio::PlayClip(m_dropRingsClip, false, 1);
}

Vector3 RingExplosion::CalculateForwardImpulse() const {
    SplineTracker ahead = Zolt::Tracker()->CloneTracker();
    const Vector3 forward = ahead.UpdatePositionByDelta(lookAhead) ? ahead.CurrentSplineTransform().Forwards()
                                                                   : Zolt::Tracker()->GetObject().Forward();
    return m_throwBackwards ? forward * backwardThrow : forward;
}

void RingExplosion::UpdateRingPositions(Explosion& explosion) {
    auto bounce = explosion.bounces.begin();
    for (RingSequence::Ring& ring : explosion.sequence->Rings()) {
        (*bounce)->UpdateBounce();
        ring.position = Lerp(ring.position, (*bounce++)->GetBouncePosition(), Clock::FrameTime() * followRate);
    }
}

void RingExplosion::ShutdownExplosion(Explosion& explosion) {
    for (const auto& bounce : explosion.bounces) bounce->EnableBounce(false);
    explosion.sequence->Reset();
    explosion.active = false;
}

void RingExplosion::Event_OnRingExplosion() {
    if (RingStorage::HeldRings() > 0 && Zolt::Tracker() && !m_explosions.empty()) TriggerExplosion(FindFreeExplosion());
}

void RingExplosion::Event_OnZoltDeath(std::string_view) {
    m_countDownsDisabled = true;
    m_throwBackwards = false;
}

void RingExplosion::Event_OnBossBattlePhaseStart(int phase) {
    const auto type = BossBattleSystem::GetPhase(phase)->type;
    if (type == BossBattleSystem::Phase::Types::Attack1) m_throwBackwards = true;
    if (type == BossBattleSystem::Phase::Types::Attack2) m_throwBackwards = false;
}

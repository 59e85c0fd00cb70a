/*
 * Drives the character's effects in two ways. Events start and hide the pick-up effects and set
 * the spin charge level. OnUpdate compares the lasting effects with the current state in each
 * frame and starts or stops those that differ. The charge level links the two: event handlers
 * write it, and UpdateSpinCharge turns it into one of three looping effects.
 */
#include "run/player/looks/ZoltRenderManager.h"
#include "common/events/EventDispatch.h"
#include "run/bosses/behaviours/BossAttack.h"
#include "run/effects/ParticlePlayer.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/powerups/monitors/HeadstartMonitor.h"
#include "run/powerups/monitors/VriskMonitor.h"

REGISTER_TYPE(ZoltRenderManager);

namespace {

using Important = ParticlePlayer::Important;

void Start(Ref<ParticleEffect> effect, Important important = Important::No) {
    if (effect) ParticlePlayer::Play(effect, important);
}

// Hides an effect at once, including its remaining particles and child objects.
void Hide(Ref<ParticleEffect> effect) {
    if (effect) effect->GetObject().SetActive(false);
}

// Safe to call in every frame, because it acts only when the effect's playing state differs from
// `wanted`. An effect that ran out while still wanted starts again.
void KeepPlaying(Ref<ParticleEffect> effect, bool wanted, Important important = Important::No) {
    if (!effect || effect->IsPlaying() == wanted) return;
    if (wanted) Start(effect, important);
    else effect->Stop();
}

}

bool ZoltRenderManager::IsVrisking() {
    const Ref<BossAttack> attack = BossAttack::Current();
    return VriskMonitor::IsVrisking() || (attack && attack->AttackTimerActive());
}

void ZoltRenderManager::OnStart() {
    using Own = ZoltRenderManager;
    // Registers handlers without parameters. The two handlers that take a number are registered
    // separately below.
    const auto listen = [this](EventName name, void (Own::*handler)()) {
        EventDispatch::RegisterInterest(name, this, handler);
    };
    listen("OnNewGameStarted", &Own::StopSpinning);
    listen("ExitMotionRollState", &Own::StopSpinning);
    listen("EnterMotionRollState", &Own::Event_EnterMotionRollState);
    listen("LeavingRollState", &Own::Event_LeavingRollState);
    listen("OnMagnetPickupActivated", &Own::Event_PickupActivated<&Own::m_magnetParticles>);
    listen("OnShieldPickupActivated", &Own::Event_PickupActivated<&Own::m_shieldParticles>);
    listen("OnX2PickupActivated", &Own::Event_PickupActivated<&Own::m_x2PickupParticles>);
    listen("OnMagnetPickupDeactivated", &Own::Event_PickupDeactivated<&Own::m_magnetParticles, nullptr>);
    listen("OnShieldPickupDeactivated",
           &Own::Event_PickupDeactivated<&Own::m_shieldParticles, &Own::m_shieldEndParticles>);
    listen("OnX2PickupDeactivated",
           &Own::Event_PickupDeactivated<&Own::m_x2PickupParticles, &Own::m_x2PickupEndParticles>);
    EventDispatch::RegisterInterest("SpinballCharge", this, &Own::Event_SpinballCharge);
    EventDispatch::RegisterInterest("OnRingPickupActivated", this, &Own::Event_OnRingPickupActivated);

    for (const Ref<Renderer>& renderer : m_vriskRenderers)
        if (renderer) renderer->Overrides().SetColour(PropertyId("_TintColor"), m_vriskColour);
}

void ZoltRenderManager::OnUpdate() {
    KeepPlaying(m_vriskParticles, IsVrisking());
    // The effects stop when the head start is nearly finished, which is before the head start
    // itself ends.
    const bool headStart = HeadstartMonitor::IsHeadstarting() && !HeadstartMonitor::IsHeadstartNearlyFinished();
    KeepPlaying(m_headstartParticles, headStart && !HeadstartMonitor::IsSuperHeadstart(), Important::Yes);
    KeepPlaying(m_MegaHeadStartParticles, headStart && HeadstartMonitor::IsSuperHeadstart(), Important::Yes);
    UpdateSpinCharge();
}

void ZoltRenderManager::UpdateSpinCharge() {
    // The level equals at most one of these numbers, so a change from 1 to 2 stops the first
    // effect and starts the second in the same frame. Level 0 stops all three.
    KeepPlaying(m_SpinBallParticlesLevel1, m_spinChargeLevel == 1);
    KeepPlaying(m_SpinBallParticlesLevel2, m_spinChargeLevel == 2);
    KeepPlaying(m_SpinBallParticlesLevel3, m_spinChargeLevel == 3);
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    // The effect that began on leaving the roll must not stay visible once the runner is in the
    // air.
    if (runner && (runner->HasJumpCurve() || runner->IsFalling())) Hide(m_SpinBallVriskEnd);
}

void ZoltRenderManager::Restart(Effect effect) {
    // Stopping first makes a second call during playback begin the effect anew.
    if (effect) effect->Stop();
    Start(effect);
}

// The effect is a template argument, so that each instantiation is a handler without parameters,
// as the event needs.
template <ZoltRenderManager::EffectField effect> void ZoltRenderManager::Event_PickupActivated() {
    Start(this->*effect, Important::Yes);
}

template <ZoltRenderManager::EffectField effect, ZoltRenderManager::EffectField endBurst>
void ZoltRenderManager::Event_PickupDeactivated() {
    Hide(this->*effect);
    // The magnet passes nullptr because it has no end effect. The branch must be resolved at
    // compile time, since a null member pointer can't be dereferenced.
    if constexpr (endBurst != nullptr) Start(this->*endBurst, Important::Yes);
}

void ZoltRenderManager::Event_OnRingPickupActivated(int rings) {
    const std::pair<int, Effect> bursts[] = {{10, m_ringPickup10Particles},
                                             {20, m_ringPickup20Particles},
                                             {50, m_ringPickup50Particles},
                                             {100, m_ringPickup100Particles}};
    // Only exact amounts match: 20 rings start the second effect alone, and 30 rings start none.
    for (const auto& [amount, burst] : bursts)
        if (amount == rings) Start(burst, Important::Yes);
}

void ZoltRenderManager::Event_SpinballCharge(int level) {
    // A charge counts only during a roll. At level 0, a charge of 2 is ignored; after the roll has
    // begun and set level 1, the same charge sets level 2.
    if (m_spinChargeLevel != 0) m_spinChargeLevel = level;
}

// Leaves the charge level alone. The ExitMotionRollState event resets it through StopSpinning.
void ZoltRenderManager::Event_LeavingRollState() { Start(m_SpinBallVriskEnd); }

/*
 * Plays the boss's clips and times them to fit the announced shots. ManageFiringAnimations is the
 * main loop: it idles while m_firingTimes is empty, then picks a set of clips, winds up, fires,
 * and either repeats quickly or recovers. PlayAnimation drives the character and the camera
 * animations together and records the character's active clip, whose events OnUpdate starts and
 * ends by its normalised time. ClearAllFiring empties the list and restarts the loop.
 */
#include "run/bosses/looks/BossAnimationController.h"
#include "core/logging/QVOutput.h"
#include "engine/maths/CosmeticChance.h"
#include "run/bosses/BossMovementController.h"
#include "run/bosses/behaviours/BossAttack.h"
#include "run/bosses/behaviours/BossMissileChase.h"
#include "run/bosses/looks/BossAudioController.h"
#include "run/bosses/looks/BossVisualController.h"

REGISTER_TYPE(BossAnimationController);

namespace {

bool FiresMissiles() { return BossBattleSystem::CurrentPhase() && BossBattleSystem::CurrentPhase()->HasMissiles(); }

}

void BossAnimationController::BossAnimationEvent::Start() {
    // A repeated call has no effect: eventStart runs only on the change to Started.
    if (std::exchange(state, State::Started) != State::Started) eventStart();
}

void BossAnimationController::BossAnimationEvent::End() {
    if (std::exchange(state, State::Ended) != State::Ended) eventEnd();
}

void BossAnimationController::BossAnimationEvent::Update(float normalisedTime) {
    if (state == State::Ended) return;
    // A long frame can pass both marks: going from 0.1 to 0.4 with marks at 0.2 and 0.3 starts and
    // ends the event at once. Ended then holds until DeActivate.
    if (normalisedTime >= normalisedTimeStart) Start();
    if (normalisedTime >= normalisedTimeEnd) End();
}

void BossAnimationController::BossAnimationEvent::DeActivate() {
    // An interrupted event still gets its eventEnd, so a start isn't left without an end.
    if (state == State::Started) End();
    state = State::None;
}

void BossAnimationController::ActivateBossAnimationEvent(BossAnim anim) {
    if (m_activeSettings)
        for (BossAnimationEvent& event : m_activeSettings->events) event.DeActivate();
    const auto found = std::ranges::find_if(m_animationSettings, [anim](const AnimationSettings& settings) {
        return std::ranges::count(settings.animations, anim) > 0;
    });
    // Points at an element of m_animationSettings, which must stay in place while it is active.
    m_activeSettings = found == m_animationSettings.end() ? nullptr : &*found;
}

void BossAnimationController::OnUpdate() {
    m_timer += Clock::FrameTime();
    if (!m_activeSettings || m_activeSettings->events.empty() || !IsCharacterAnimPlaying(m_activeBossAnim)) return;
    const float time = StateOf(m_animationCharacter, m_activeBossAnim)->NormalisedTime();
    for (BossAnimationEvent& event : m_activeSettings->events) event.Update(time);
}

Ref<ClipState> BossAnimationController::StateOf(Ref<ClipPlayer> player, BossAnim anim) {
    // Relies on Idle being the first enumerator and IdleAir the last; a value added after IdleAir
    // would be rejected here.
    if (anim >= BossAnim::Idle && anim <= BossAnim::IdleAir) return player ? player->State(NameOf(anim)) : nullptr;
    QVOutput::LogError("Boss Animation {0} is out of bounds of the array! Please update the animation array length.",
                       int(anim));
    return {};
}

bool BossAnimationController::IsPlaying(Ref<ClipPlayer> player, BossAnim anim) {
    const Ref<ClipState> state = StateOf(player, anim);
    return state && state->Enabled();
}

float BossAnimationController::GetCharacterAnimationLength(BossAnim anim) const {
    const Ref<ClipState> state = StateOf(m_animationCharacter, anim);
    return state ? state->Length() : 0;
}

void BossAnimationController::PlayAnimation(BossAnim anim, float speed) {
    PlayOrCrossFadeCharacterAnimation(anim, speed);
    PlayCameraAnimation(anim, speed);
    PlayAttackCameraAnimation(anim, speed);
}

bool BossAnimationController::PlayOrCrossFadeCharacterAnimation(BossAnim anim, float speed) {
    const Ref<ClipState> state = StateOf(m_animationCharacter, anim);
    if (!state) return false;
    // If the active clip is still playing, it goes on without a restart, and the new speed is
    // ignored.
    if (state->Enabled() && anim == m_activeBossAnim) return true;

    const float fade = m_animationCharacter->IsPlayingAny() ? ActiveAnimationCrossFadeOutTime() : 0;
    ActivateBossAnimationEvent(anim);
    m_activeBossAnim = anim;
    m_animationCharacter->CrossFade(state->Name(), fade);
    state->SetTime(0);
    state->SetSpeed(speed);
    return true;
}

void BossAnimationController::PlayOnRig(Ref<ClipPlayer> rig, BossAnim anim, float speed) {
    const Ref<ClipState> state = StateOf(rig, anim);
    if (!state) return;
    rig->Play(state->Name());
    state->SetTime(0);
    state->SetSpeed(speed);
}

void BossAnimationController::ClearAllFiring() {
    m_firingTimes.clear();
    // Stops the loop in whatever step it is in, since Fire must not run on the emptied list.
    StopRoutines();
    if (GetObject().Active()) StartRoutine(ManageFiringAnimations());
}

Routine BossAnimationController::ManageFiringAnimations() {
    for (;;) {
        for (; m_firingTimes.empty(); co_await NextFrame()) PlayIdle();
        ChooseFiringSet();
        co_await WindUp();
        Fire();

        // Shots that follow too closely leave no time for the wind-up clip, so postFire leads
        // straight to fire.
        while (CycleSpeed() > m_maximumFiringAnimSpeedMultiplier) {
            PlayAnimation(m_firingSet.postFire);
            co_await UntilFiringIn(GetCharacterAnimationLength(m_firingSet.fire) + ActiveAnimationCrossFadeOutTime());
            PlayUntilFiring(m_firingSet.fire);
            co_await UntilFading(m_firingSet.fire);
            Fire();
        }
        PlayAnimation(m_firingSet.postFire, CycleSpeed());
        co_await UntilFading(m_firingSet.postFire);
    }
}

void BossAnimationController::PlayIdle() {
    if (m_blockIdleAnim || !m_animationCharacter || m_animationCharacter->IsPlayingAny()) return;
    const Ref<BossAttack> attack = GetObject().Find<BossAttack>();
    if (attack && attack->BossDefeated()) return;
    const bool inAir = BossBattleSystem::CanAttackBoss() && AnimationExists(BossAnim::IdleAir);
    PlayAnimation(inAir ? BossAnim::IdleAir : BossAnim::Idle);
}

void BossAnimationController::ChooseFiringSet() {
    const Ref<BossMissileChase> chase = GetObject().Find<BossMissileChase>();
    if (!FiresMissiles() || !chase) {
        m_firingSet = mine;
        return;
    }
    const Track::Lane lane = GetObject().Get<BossMovementController>().CurrentLane();
    const int launcher = lane == Track::Lane::Middle ? CosmeticChance().Next(2) : lane == Track::Lane::Right;
    // SpawnMissile keeps this launcher for the middle lane, so the missile leaves from the
    // launcher that matches the clips.
    chase->SetMissileLauncher(launcher);
    m_firingSet = launcher == 0 ? rocket1 : rocket2;
}

Routine BossAnimationController::WindUp() {
    // The long clip is used only if it fits: with 2 seconds left and a clip of 1.5, it does.
    const bool hasTime = TimeToFiring() > GetCharacterAnimationLength(m_firingSet.preFireLong);
    const BossAnim preFire = hasTime ? m_firingSet.preFireLong : m_firingSet.preFire;
    PlayAnimation(BossAnim::Idle);
    co_await UntilFiringIn(GetCharacterAnimationLength(preFire));
    PlayUntilFiring(preFire);
    // Ends early by the fade time, so the next clip can blend in around the shot.
    co_await UntilFiringIn(ActiveAnimationCrossFadeOutTime());
}

// Plays the animation. Speeds it up if it would still be playing when the next shot is fired.
void BossAnimationController::PlayUntilFiring(BossAnim anim) {
    // A clip of 1 second with 0.5 left plays at 2; with 2 seconds left it stays at 1, and an
    // overdue shot also gives 1.
    PlayAnimation(anim, TimeToFiring() > 0 ? std::max(GetCharacterAnimationLength(anim) / TimeToFiring(), 1.0f) : 1);
}

// Returns how fast the clips postFire and preFire must play, so that both together fit exactly between two shots.
float BossAnimationController::CycleSpeed() const {
    if (m_firingTimes.empty()) return 1;
    const float cycle =
        GetCharacterAnimationLength(m_firingSet.preFire) + GetCharacterAnimationLength(m_firingSet.postFire);
    // A cycle of 1.5 seconds with 1 second left gives 1.5. An overdue shot gives infinity, which
    // keeps the fast loop going.
    return TimeToFiring() > 0 ? cycle / TimeToFiring() : infinity;
}

Routine BossAnimationController::UntilFiringIn(float seconds) {
    co_await Until([&] { return TimeToFiring() <= seconds; });
}

Routine BossAnimationController::UntilFading(BossAnim anim) {
    const Ref<ClipState> state = StateOf(m_animationCharacter, anim);
    co_await Until([&] {
        // A missing or stopped clip counts as finished, so the loop can't hang on it. A clip of
        // 1.2 seconds with a fade of 0.2 ends the wait at 1.
        return !state || !state->Enabled() || state->Length() - state->Time() <= ActiveAnimationCrossFadeOutTime();
    });
}

void BossAnimationController::Fire() {
    // Needs at least one queued time; the front one belongs to the shot being fired.
    m_firingTimes.erase(m_firingTimes.begin());
    PlayFiringEffects();
}

void BossAnimationController::PlayFiringEffects() const {
    BossVisualController& visuals = GetObject().Get<BossVisualController>();
    if (FiresMissiles()) visuals.PlaySpawnMissileEffect();
    else visuals.PlaySpawnMineEffect();
    GetObject().Get<BossAudioController>().PlayFiringSFX();
}

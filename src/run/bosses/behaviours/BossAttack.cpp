#include "run/bosses/behaviours/BossAttack.h"
#include "common/events/EventDispatch.h"
#include "core/maths/Utils.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Mesh.h"
#include "engine/graphics/renderers/LooseDraws.h"
#include "progress/stats/StatListener.h"
#include "run/bosses/Boss.h"
#include "run/bosses/BossMovementController.h"
#include "run/bosses/looks/BossAnimationController.h"
#include "run/bosses/looks/BossAudioController.h"
#include "run/bosses/looks/BossVisualController.h"
#include "run/cameras/CameraWobble.h"
#include "run/hud/display/HudContentKanvu.h"
#include "run/player/Zolt.h"
#include "run/player/looks/Trail.h"
#include "run/track/pacing/TimeScaler.h"

REGISTER_TYPE(BossAttack);

namespace {

constexpr int hitsToWin = 3, lastHit = hitsToWin - 1;
constexpr float bestRate = 2;
constexpr float musicFadeOnWin = 0.5f, musicFadeOnLoss = 2;
constexpr float failureWobble = 10, failureDelay = 0.5f;

Vector3 BesideRunner(Vector3 offset) {
    return Zolt::Transform()->Position() + Zolt::Transform()->DirectionToWorld(offset);
}

}

Ref<BossAttack> BossAttack::Current() { return Boss::GetInstance() ? Boss::GetInstance()->AttackPhase() : nullptr; }

float BossAttack::ConvertRange(float value, float oldMin, float oldMax, float newMin, float newMax) {
    return oldMin == oldMax ? newMin : LerpUnclamped(newMin, newMax, (value - oldMin) / (oldMax - oldMin));
}

CartesianDir BossAttack::ConvertGestureToDir(Gesture gesture) {
    return gesture <= Gesture::Left ? CartesianDir(gesture) : CartesianDir::None;
}

bool BossAttack::IsInAttack() const {
    const bool moreToCome = m_attackIndex + 1 < std::ssize(m_hitpoints);
    return m_attackSuccess &&
           (IsAskingForGesture() || AttackTimerActive() || (moreToCome && (m_attackIndex < 0 || IsInPostAttack())));
}

float BossAttack::GetGestureProgress() const {
    if (m_step == Step::Delay) return 1;
    return IsInGestureWindow() ? InverseLerp(0, m_stepDuration, m_stepTimeLeft) : 0;
}

void BossAttack::OnCreate() {
    for (HitpointSetting& hitpoint : m_hitpoints) {
        hitpoint.transform = Utils::FindChildByName(GetObject(), hitpoint.boneName);
        if (!hitpoint.transform) throw std::runtime_error("the boss has no hit point " + hitpoint.boneName);
    }
}

void BossAttack::OnEnable() {
    EventDispatch::RegisterInterest("OnBossGestureInput", this, &BossAttack::Event_OnBossGestureInput);
    EventDispatch::RegisterInterest("OnBossBattleOutroStart", this, &BossAttack::Event_OnBossBattleOutroStart);
    EventDispatch::RegisterInterest("OnBossBattleOutroEnd", this, &BossAttack::Event_OnBossBattleOutroEnd);
}

void BossAttack::OnDisable() {
    BossBehaviour::OnDisable();
    EventDispatch::UnregisterAllInterest(this);
    TimeScaler::SetBulletTimeScale(1);
    if (AttackTimerActive()) Trail::Deactivate();
    m_step = Step::None;
}

void BossAttack::OnUpdate() {
    const Ref<Object> anchor = Zolt::ScoreAnchor();
    if (anchor && m_vehicleCenterTransform) anchor->SetPosition(m_vehicleCenterTransform->Position());
    UpdateBulletTime();
    if (m_step != Step::None) UpdateZoltDrift();
}

void BossAttack::UpdateBulletTime() const {
    if (m_step != Step::Attack && m_step != Step::Recoil) return TimeScaler::SetBulletTimeScale(1);
    const HitpointSetting& hit = CurrentHitpoint();
    const float time = (m_step == Step::Recoil ? hit.attackTime : 0) + m_stepDuration - m_stepTimeLeft;
    TimeScaler::SetBulletTimeScale(hit.bulletTimeCurve.KeyCount() > 0 ? hit.bulletTimeCurve.Evaluate(time) : 1);
}

// Makes the runner sway in the air before and after each attack. During an attack, the animation moves the runner
// instead.
void BossAttack::UpdateZoltDrift() {
    if (m_step == Step::Attack || m_step == Step::Recoil) return m_drift.Stop();
    Object& runner = *Zolt::Transform();
    const Vector3 drift = m_drift.Advance(true, m_driftOffsets, m_driftSpeed, m_driftFadeTime);
    runner.SetPosition(m_zoltPosition + runner.DirectionToWorld(drift));
}

void BossAttack::StartBehaviour() {
    m_attackIndex = -1;
    StartRoutine(PerformBehaviour());
}

Routine BossAttack::PerformBehaviour() {
    Visuals().SetVisible(false);
    co_await Seconds(m_startDelay);
    Visuals().SetVisible(true);
    EventDispatch::GenerateEvent("OnBossAttackGestureStart");
    co_await WaitForBossArrival();
    co_await PerformBossAttacks();
    if (m_attackSuccess) co_await PlayOutcomeSuccess();
    else co_await PlayOutcomeFail();
    BossBattleSystem::Instance()->NextPhase();
}

Routine BossAttack::WaitForBossArrival() {
    const Vector3 start = m_attackStartInZoltLocalSpace, end = m_attackEndInZoltLocalSpace;
    const Quaternion facingRunner = FromAxisAngle(Direction::up, 180) * Zolt::Transform()->Rotation();
    Animation().PlayAnimation(BossAnim::AttackStart);
    Movement().MoveToDestination({.destination = BesideRunner(start), .duration = 0.1f, .orientation = facingRunner},
                                 m_enableBossDrift, /*snapToDestination=*/true);
    co_await EndOfFrame();

    Animation().PlayAnimation(BossAnim::AttackVulnerable);
    StartRoutine(PlaySurpriseVoice());
    for (float time = 0; time <= m_attackProgressCurve.EndTime(); time += Clock::FrameTime()) {
        Movement().MoveToDestination(BesideRunner(Lerp(start, end, m_attackProgressCurve.Evaluate(time))),
                                     m_enableBossDrift, /*snapToDestination=*/true);
        co_await NextFrame();
    }
    EventDispatch::GenerateEvent("OnAttackTheBossHintPrompt");
    co_await Until([this] { return !Animation().IsCharacterAnimPlaying(BossAnim::AttackVulnerable); });
}

Routine BossAttack::PlaySurpriseVoice() {
    co_await Seconds(m_surpriseSFXDelay);
    Sounds().PlayQTEStartSFX();
}

Routine BossAttack::PerformBossAttacks() {
    // This reference stays valid, because the routine stops when the phases are deleted.
    BossBattleSystem::Phase& phase = *BossBattleSystem::CurrentPhase();
    m_zoltPosition = Zolt::Transform()->Position();
    m_attackSuccess = true;
    for (phase.StartGestures(); phase.CurrentGesture(); phase.NextGesture()) {
        if (m_attackIndex + 1 == std::ssize(m_hitpoints)) break;
        BossBattleSystem::GestureSettings& window = *phase.CurrentGesture();
        StartGestureWindow(window);
        co_await PerformWindow(window.delay, window.duration, window.wait);
        if (!m_attackSuccess) break;
    }
    m_step = Step::None;
    Zolt::Transform()->SetPosition(m_zoltPosition);
}

Routine BossAttack::PerformWindow(float delay, float duration, float wait) {
    co_await CountDown(Step::Delay, delay);
    co_await CountDown(Step::Open, duration);
    if (IsInGestureWindow()) {
        m_attackSuccess = false;
        EventDispatch::GenerateEvent("OnGestureWindowTimeOut");
    }
    if (!m_attackSuccess) co_return;

    StartBossAttackGesture();
    co_await CountDown(Step::Attack, CurrentHitpoint().attackTime);
    EndBossAttackGesture();
    co_await CountDown(Step::Recoil, CurrentHitpoint().recoilTime);
    co_await CountDown(Step::Wait, wait);
}

// Begins `step` and waits for `seconds`. In the step Open, a gesture of the player ends the wait early.
Routine BossAttack::CountDown(Step step, float seconds) {
    m_step = step;
    m_stepTimeLeft = m_stepDuration = seconds;
    while (m_step == step && m_stepTimeLeft > 0) {
        co_await NextFrame();
        m_stepTimeLeft -= Clock::FrameTime() * m_timeMultiplier;
    }
}

void BossAttack::StartGestureWindow(BossBattleSystem::GestureSettings& window) {
    if (window.type == Gesture::RandomDirection) window.type = PickRandomDirection();
    m_currentWindowGesture = window.type;
    m_previousWindowGestures.push_back(window.type);
    ++m_attackIndex;
    ShowGesture();
}

// Returns a random direction. No direction is repeated until all four have been used.
BossAttack::Gesture BossAttack::PickRandomDirection() const {
    const PooledList<Gesture> all{Gesture::Up, Gesture::Down, Gesture::Left, Gesture::Right};
    PooledList<Gesture> unused = all;
    for (const Gesture used : m_previousWindowGestures) std::erase(unused, used);
    if (unused.empty()) unused = all;
    return unused[Random::Range(0, int(unused.size()))];
}

void BossAttack::ShowGesture() const {
    const CartesianDir direction = ConvertGestureToDir(m_currentWindowGesture);
    if (direction != CartesianDir::None && HudContentKanvu::NotNull())
        HudContentKanvu::Instance()->ShowGestureOverlay();
    EventDispatch::GenerateEvent("OnBossReticuleShow", BossAttackInfo{CurrentHitpoint(), direction});
}

void BossAttack::Event_OnBossGestureInput(float relativeAnimTiming, Gesture gesture) {
    if (!IsInGestureWindow()) return;
    m_step = Step::None;
    const std::optional<float> rate = SuccessRate(relativeAnimTiming, gesture);
    m_attackSuccess = rate.has_value();
    m_attackSuccessRate = rate.value_or(0);
}

// Returns the rating of a hit, from 1 to 2, or nothing for a miss. The better the timing of a tap, the higher its
// rating.
std::optional<float> BossAttack::SuccessRate(float timing, Gesture gesture) const {
    if (gesture != m_currentWindowGesture) return {};
    if (ConvertGestureToDir(gesture) != CartesianDir::None) return bestRate;
    const float error = std::abs(timing - 0.5f), allowed = m_successWindow / 2;
    if (error > allowed) return {};
    return bestRate - InverseLerp(0, allowed, error);
}

void BossAttack::StartBossAttackGesture() {
    Zolt::Transform()->Send("StartBossAttackAnim");
    Sounds().PlayQTEAttackSFX();
    if (m_attackIndex == lastHit) EventDispatch::GenerateEvent("BossMusicEnd", musicFadeOnWin);
    if (m_attackIndex < hitsToWin)
        Animation().PlayAnimation(BossAnim(int(BossAnim::AttackHit1) + m_attackIndex), m_timeMultiplier);
    Trail::Activate();
}

void BossAttack::EndBossAttackGesture() {
    Trail::Deactivate();
    if (m_attackIndex < hitsToWin) {
        Sounds().PlayQTEHitSFX(m_attackIndex);
        if (const Ref<Object> anchor = Zolt::ScoreAnchor()) anchor->SetActive(true);
        EventDispatch::GenerateEvent("OnBossHit", CurrentHitpoint().scoreForHit, m_attackSuccessRate);
        Visuals().Flash(BossVisualController::Part::Boss);
    }
    if (m_attackIndex == lastHit) Visuals().PlayDefeatSmoke();
    Visuals().PlayAttackImpactEffect(m_attackIndex);
}

void BossAttack::DrawTarget() const {
    const Ref<Camera> camera = Camera::Main();
    if (m_attackIndex < 0 || !camera) return;
    const Vector3 target = CurrentTransform()->Position();
    const Quaternion facing = LookRotation(camera->GetObject().Position() - target);
    const float spin = float(std::fmod(Clock::UnscaledTime(), 1)) * 360;
    Colour colour = m_targetColour;
    colour.a = m_alpha;

    const auto drawRing = [&](Ref<Material> material, float angle, float openScale) {
        if (!material) return;
        material->SetColour(colour);
        const Vector3 scale(ConvertRange(GetGestureProgress(), 0, 1, m_targetScale, openScale));
        DrawMesh(m_planeMesh, material, MakeMatrix(target, facing * FromEuler(0, 0, angle), scale));
    };
    drawRing(m_innerTargetMaterial, spin, m_innerScale);
    drawRing(m_outerTargetMaterial, -spin, m_outerScale);
}

Routine BossAttack::PlayOutcomeSuccess() {
    m_bossDefeated = true;
    EventDispatch::GenerateEvent("OnBossDefeated");
    co_await Until([this] { return !Animation().IsAttackCameraAnimPlaying(BossAnim::AttackHit3); });
    StatListener::InvokeStat(StatListener::StatType::DefeatBoss, GetObject().Get<Boss>().ReferenceName());
    EventDispatch::GenerateEvent("BossSpringGestureSuccess");
}

Routine BossAttack::PlayOutcomeFail() {
    EventDispatch::GenerateEvent("BossMusicEnd", musicFadeOnLoss);
    EventDispatch::GenerateEvent("OnAttackTheBossFailPrompt");
    CameraWobble::WobbleCamera(failureWobble, m_failureCameraWobbleFrequency, m_failureCameraWobbleAmplitude);
    Sounds().PlayQTEGestureFailSFX();
    co_await Seconds(m_failureWaitTime);

    const BossAnim escape = GetFailAnim();
    Animation().PlayAnimation(escape);
    Sounds().PlayQTEEscape1SFX();
    co_await Until([&] { return !Animation().IsAttackCameraAnimPlaying(escape); });
    // SendFailure() starts the runner's landing, so call it only after the boss has escaped.
    SendFailure();
}

BossAnim BossAttack::GetFailAnim() const {
    if (m_attackIndex < 0 || m_attackIndex >= hitsToWin) return BossAnim::Idle;
    return BossAnim(int(BossAnim::AttackFailure1) + m_attackIndex);
}

// Awards the base score, even if the boss has escaped.
void BossAttack::Event_OnBossBattleOutroStart() {
    EventDispatch::GenerateEvent("OnBossBeat", BossBattleSystem::Instance()->BaseScore());
    if (m_attackSuccess) Sounds().PlayQTEDefeatedSFX();
    if (HudContentKanvu::NotNull()) HudContentKanvu::Instance()->HideGestureOverlay();
}

void BossAttack::Event_OnBossBattleOutroEnd() {
    if (!m_attackSuccess) StartRoutine(PlayBattleOutroEnd());
}

Routine BossAttack::PlayBattleOutroEnd() {
    co_await Seconds(failureDelay);
    Sounds().PlayQTEEscape2SFX();
    SendFailure();
}

void BossAttack::SendFailure() {
    if (!std::exchange(m_failureSent, true)) EventDispatch::GenerateEvent("BossSpringGestureFailure");
}

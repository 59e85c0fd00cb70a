#include "run/player/looks/ZoltAnimationControl.h"
#include "common/events/EventDispatch.h"
#include "engine/graphics/renderers/Renderer.h"
#include "engine/physics/CapsuleCollider.h"
#include "engine/physics/SphereCollider.h"
#include "run/effects/ParticlePlayer.h"
#include "run/lanes/WorldCollector.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltAudioControl.h"

REGISTER_TYPE(ZoltAnimationControl);

namespace {

constexpr float inOutRollSpeed = 3.5f;
constexpr float blinkPeriod = 0.25f;
constexpr int overRunLayer = 1, danceLayer = 2;

}

void ZoltAnimationControl::OnCreate() {
    const auto listen = [this](EventName name, auto handler) { EventDispatch::RegisterInterest(name, this, handler); };
    listen("ResetGameState", &ZoltAnimationControl::OnGameReset);
    listen("CharacterLoaded", &ZoltAnimationControl::ArrangeClips);
    listen("OnGamePause", &ZoltAnimationControl::Event_OnGamePause);
    listen("OnSmashThrough", &ZoltAnimationControl::Event_OnSmashThrough);
    listen("OnSplosh", &ZoltAnimationControl::Event_OnSplosh);
    listen("OnZoltResurrection", &ZoltAnimationControl::Event_OnZoltResurrection);
    listen("OnSpringStart", &ZoltAnimationControl::Event_OnSpringStart);
    listen("OnSpringDescent", &ZoltAnimationControl::Event_OnSpringDescent);
    listen("OnSpringEnd", &ZoltAnimationControl::Event_OnSpringEnd);
    listen("OnSingleSpringGestureSuccess", &ZoltAnimationControl::Event_OnSingleSpringGestureSuccess);
    listen("OnBossAttackGestureStart", &ZoltAnimationControl::Event_OnBossAttackGestureStart);
    listen("OnBossAttackGestureEndSuccess", &ZoltAnimationControl::Event_OnBossAttackGestureEndSuccess);
    listen("OnBossAttackGestureEndFailure", &ZoltAnimationControl::Event_OnBossAttackGestureEndFailure);

    m_animComponent = m_character->FindBelow<ClipPlayer>();
    m_character->FindAllBelow(m_characterRenderers);
    m_ball->FindAllBelow(m_ballRenderers);
    HideBall();
}

// The splat effect must be destroyed separately: after its first use, it is a child of the object "World", not of the
// character.
void ZoltAnimationControl::OnDestroy() {
    if (m_splatParticles) m_splatParticles->GetObject().Destroy();
}

void ZoltAnimationControl::ArrangeClips() {
    m_danceAnims = {};
    for (const Ref<ClipState>& clip : m_animComponent->AllStates()) {
        if (!clip->Name().contains(m_springDanceKeyword)) continue;
        CartesianDir direction = CartesianDir::Down;
        for (const CartesianDir other : {CartesianDir::Left, CartesianDir::Right, CartesianDir::Up})
            if (clip->Name().ends_with(NameOf(other))) direction = other;
        m_danceAnims[int(direction)].push_back(clip->Name());
        clip->SetLayer(danceLayer);
    }
    for (const std::string& name :
         {m_hopLeftName, m_hopRightName, m_backwardsSplatAnim, m_stationarySplatAnim, m_forwardsSplatAnim, m_inRollName,
          m_outRollName, m_fallAnimName, m_vriskAnimName, m_springLandIntoRun, m_springGlide.regular,
          m_springLaunchToGlide.regular, m_springLaunch.regular, m_springPrepareToLand.regular})
        if (const Ref<ClipState> clip = m_animComponent->State(name)) clip->SetLayer(overRunLayer);
    for (const std::string& name : {m_inRollName, m_outRollName})
        if (const Ref<ClipState> clip = m_animComponent->State(name)) clip->SetSpeed(inOutRollSpeed);
}

void ZoltAnimationControl::OnGameReset(AppMode mode) {
    if (mode == AppMode::PauseMenu) return;
    m_sploshState = SploshState::Normal;
    m_bossOutcome = BossOutcome::None;
    m_ghosted = false;
    StopEverything();
    SetFeetDust(false);
    if (mode == AppMode::Game) RestartRun();
}

void ZoltAnimationControl::OnUpdate() {
    if (!Zolt::Tracker()) return;
    if (m_sploshState == SploshState::Respawned) m_sploshState = SploshState::Normal;
    UpdateRun();

    using Request = ZoltParticleSystem::PlayRequest;
    const bool rolled = IsBallShownOrAlternativeAnimationPlayed();
    const float height = Zolt::Tracker()->JumpHeight();
    m_groundSlamParticles.Update(Request::FinishCurrentPlay, GetObject(), height);
    m_rollKickupParticles.Update(rolled && height == 0 ? Request::Play : Request::DoNotPlay, GetObject(), height);
    m_spinParticles.Update(rolled ? Request::Play : Request::DoNotPlay, *m_ball, height);
    UpdateBlink();
}

void ZoltAnimationControl::UpdateRun() {
    if (!m_animComponent->IsPlayingAny()) RestartRun();
    const Ref<ClipState> run = m_animComponent->State(m_runAnimName);
    if (!run) return;
    ZoltSplineTracker& runner = *Zolt::Tracker();
    const SplineTracker* lane = runner.InternalTracker();
    const float speed = lane && lane->IsReversed() && lane->RunBackwards() ? -runner.Speed() : runner.Speed();
    const bool rolled = IsBallShownOrAlternativeAnimationPlayed();
    run->SetSpeed(rolled ? 0 : speed / m_runAnimSpeed);
    SetFeetDust(m_useFeetParticles && run->Enabled() && !rolled && !runner.HasJumpCurve() && !runner.IsDead() &&
                !runner.IsFalling());
}

void ZoltAnimationControl::SetFeetDust(bool on) {
    if (!m_runParticlesLeft || !m_runParticlesRight || std::exchange(m_feetDustOn, on) == on) return;
    for (const Ref<ParticleEffect>& dust : {m_runParticlesLeft, m_runParticlesRight}) on ? dust->Play() : dust->Stop();
}

void ZoltAnimationControl::UpdateBlink() {
    const bool blinks = Zolt::Tracker()->Contacts().GetIsGhosted();
    m_ghostTimer = blinks ? Repeat(m_ghostTimer + Clock::FrameTime(), blinkPeriod) : 0;
    m_ghosted = blinks && m_ghostTimer <= blinkPeriod / 2;
    RefreshRenderState();
}

// Makes the character visible for the pause. After a hit the character blinks, and could be invisible at this moment.
void ZoltAnimationControl::Event_OnGamePause() {
    m_ghosted = false;
    RefreshRenderState();
}

void ZoltAnimationControl::RefreshRenderState() {
    const bool seen = !m_ghosted && m_sploshState == SploshState::Normal;
    for (const Ref<Renderer>& renderer : m_characterRenderers) renderer->SetEnabled(seen && !m_ballShown);
    for (const Ref<Renderer>& renderer : m_ballRenderers) renderer->SetEnabled(seen && m_ballShown);
}

bool ZoltAnimationControl::IsBallShownOrAlternativeAnimationPlayed() const {
    return m_ballShown || (!m_animationPlayedInsteadOfBallName.empty() &&
                           m_animComponent->IsPlaying(m_animationPlayedInsteadOfBallName));
}

bool ZoltAnimationControl::IsBallColliderEnabled() const { return GetObject().Get<SphereCollider>().Enabled(); }

void ZoltAnimationControl::SetBallColliderEnabled(bool enabled) {
    GetObject().Get<SphereCollider>().SetEnabled(enabled);
    GetObject().Get<CapsuleCollider>().SetEnabled(!enabled);
}

void ZoltAnimationControl::ShowBall(const std::string& clipInstead, bool playInOut) {
    if (m_spinning && clipInstead == m_animationPlayedInsteadOfBallName) return;
    HideBall();
    StopRoutines();
    EnableAnimationInsteadOfBall(clipInstead);
    m_spinning = StartRoutine(Spin(playInOut));
}

// Replaces the ball by the character's body, and the ball's collider by the upright collider. Call this even if the
// ball isn't visible yet: the ball's collider may already be enabled.
void ZoltAnimationControl::HideBall() {
    if (IsBallShownOrAlternativeAnimationPlayed() && m_spinning) m_animComponent->Play(m_outRollName);
    StopRoutine(m_spinning);
    m_animComponent->Stop(m_animationPlayedInsteadOfBallName);
    m_animationPlayedInsteadOfBallName.clear();
    m_ballShown = false;
    SetBallColliderEnabled(false);
    RefreshRenderState();
}

Routine ZoltAnimationControl::CurlUp(bool playIn) {
    SetBallColliderEnabled(true);
    const bool asBall = m_animationPlayedInsteadOfBallName.empty();
    if (playIn || asBall) {
        const Finally disable([this] { m_animComponent->Stop(m_inRollName); });
        Play(m_inRollName, Wrap::Hold);
        co_await WhilePlaying(m_animComponent->State(m_inRollName), 0.99f);
    }
    m_ballShown = asBall;
    RefreshRenderState();
    if (asBall) {
        StartRoutine(RoundOut());
        co_return;
    }
    m_animComponent->StopAll();
    m_animComponent->Play(m_animationPlayedInsteadOfBallName);
}

// Called when the ball replaces the curled-up runner. Makes the ball grow over three frames, so that the ball doesn't
// appear abruptly.
Routine ZoltAnimationControl::RoundOut() {
    for (const float size : {0.6f, 0.75f, 0.9f}) {
        m_ball->SetLocalScale(Vector3(size));
        co_await NextFrame();
    }
    m_ball->SetLocalScale(Vector3(1));
}

Routine ZoltAnimationControl::Spin(bool playInOut) {
    co_await CurlUp(playInOut);
    for (; IsBallShownOrAlternativeAnimationPlayed(); co_await NextFrame()) SpinBall();
    if (playInOut) m_animComponent->Play(m_outRollName);
}

void ZoltAnimationControl::SpinBall() {
    if (!m_ballShown) return;
    const float turned =
        Zolt::Tracker()->Speed() * m_ballSpinMultiplier * Clock::FrameTime() / m_ball->LocalPosition().y;
    m_ball->SetLocalRotation(
        Normalised(m_ball->LocalRotation() * FromAxisAngle(Direction::right, turned * radiansToDegrees)));
    for (const Ref<Object>& child : m_ball->Children()) child->SetRotation(GetObject().Rotation());
}

void ZoltAnimationControl::StopRollAnim() {
    m_animComponent->StopAll();
    HideBall();
    RestartRun();
}

void ZoltAnimationControl::StartJumpAnim(bool overGap) {
    ShowBall(overGap && !m_vriskOverGapName.empty() ? m_vriskOverGapName : m_jumpName, false);
}

void ZoltAnimationControl::StartHopAnim(SideDirection direction) {
    if (!m_playHopDuringVrisk && m_animComponent->IsPlaying(m_vriskAnimName)) return;
    HideBall();
    const bool left = direction == SideDirection::Left;
    const Ref<ClipState> hop = m_animComponent->State(left ? m_hopLeftName : m_hopRightName);
    const Ref<ClipState> opposite = m_animComponent->State(left ? m_hopRightName : m_hopLeftName);
    if (!hop || hop->Enabled()) return;
    StopRoutines();
    hop->SetSpeed(hop->Length() / (Zolt::Handling()->StrafeDuration() * m_hopLengthScale));
    hop->SetNormalisedTime(
        opposite && opposite->Enabled() ? std::max(m_hopWalkNormalizedPoint - opposite->NormalisedTime(), 0.0f) : 0);
    m_animComponent->CrossFade(hop->Name(), m_hopCrossfadeDuration);
}

void ZoltAnimationControl::OnVriskEnd() {
    m_animComponent->Stop(m_vriskAnimName);
    if (!Zolt::Tracker()->GetIsOnSetPiece()) RestartRun();
}

void ZoltAnimationControl::StartFallAnim() {
    HideBall();
    StopRoutines();
    Play(m_fallAnimName, Wrap::Loop);
}

float ZoltAnimationControl::StartSplatAnim(SplatType type) {
    const std::string& name = type == SplatType::Stationary  ? m_stationarySplatAnim
                              : type == SplatType::Backwards ? m_backwardsSplatAnim
                                                             : m_forwardsSplatAnim;
    const Ref<ClipState> splat = m_animComponent->State(name);
    if (splat) splat->SetWrap(Wrap::Hold);
    Interrupt(name);
    // The effect stays where the runner was hit, while the runner is thrown back.
    if (m_splatParticles) WorldCollector::MarkAsMovable(m_splatParticles->GetObject());
    OneShotParticleFX(m_splatParticles, 0.5f);
    return splat ? splat->Length() : 0;
}

void ZoltAnimationControl::Event_OnSmashThrough() { OneShotParticleFX(m_smashThroughParticles, 0.5f); }

void ZoltAnimationControl::Event_OnSplosh() {
    OneShotParticleFX(m_sploshParticles, 0.1f);
    Zolt::AudioControl()->PlaySploshSFX();
    m_sploshState = SploshState::Sploshed;
    RefreshRenderState();
}

void ZoltAnimationControl::OnRespawn() {
    if (!Zolt::Tracker()->GetIsOnSetPiece()) HideBall();
}

void ZoltAnimationControl::TriggerRespawnPowerupEffect(bool freeRevive) {
    OneShotParticleFX(freeRevive ? m_freeRespawnParticles : m_respawnParticles, 0);
}

void ZoltAnimationControl::Event_OnZoltResurrection() {
    if (m_sploshState == SploshState::Sploshed) m_sploshState = SploshState::Respawned;
    StopEverything();
    RestartRun();
}

void ZoltAnimationControl::RestartRun() {
    const Ref<ClipState> run = m_animComponent->State(m_runAnimName);
    if (!run) return;
    run->SetTime(0);
    run->SetEnabled(true);
    run->SetWeight(1);
    m_animComponent->Sample();
}

void ZoltAnimationControl::RunAgain() {
    m_animComponent->StopAll();
    RestartRun();
}

void ZoltAnimationControl::Interrupt(std::string_view clip) {
    HideBall();
    StopRoutines();
    m_animComponent->CrossFade(clip, crossFadeSeconds);
}

void ZoltAnimationControl::StopEverything() {
    HideBall();
    StopRoutines();
    m_animComponent->StopAll();
}

void ZoltAnimationControl::Play(std::string_view clip, Wrap wrap) {
    if (const Ref<ClipState> state = m_animComponent->State(clip)) state->SetWrap(wrap);
    m_animComponent->Play(clip);
}

Routine ZoltAnimationControl::WhilePlaying(Ref<ClipState> clip, float upTo) {
    co_await Until([&] { return !clip || !clip->Enabled() || clip->NormalisedTime() >= upTo; });
}

void ZoltAnimationControl::OneShotParticleFX(Ref<ParticleEffect> effect, float height) {
    if (!effect) return;
    effect->GetObject().SetPose(GetObject().Position() + Direction::up * height, GetObject().Rotation());
    ParticlePlayer::Play(effect, ParticlePlayer::Important::Yes);
}

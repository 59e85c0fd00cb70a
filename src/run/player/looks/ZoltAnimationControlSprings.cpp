#include "common/AppModes.h"
#include "run/bosses/behaviours/BossAttack.h"
#include "run/player/looks/ZoltAnimationControl.h"

const std::string& ZoltAnimationControl::Variant(const BankVariableAnim& clips) const {
    const std::string& variant =
        m_bossOutcome == BossOutcome::Success ? clips.bossSuccessVariant : clips.bossFailureVariant;
    return m_bossOutcome == BossOutcome::None || variant.empty() ? clips.regular : variant;
}

void ZoltAnimationControl::Event_OnSpringStart(SpringTV::Type) {
    StopEverything();
    m_bossOutcome = BossBattleSystem::IsEnabled() ? BossOutcome::Success : BossOutcome::None;
    if (const Ref<ClipState> glide = m_animComponent->State(Variant(m_springGlide))) glide->SetWrap(Wrap::Loop);
    m_animComponent->Play(Variant(m_springLaunch));
    // Play the glide clip after the launch clip. If no clip were playing, UpdateRun() would make the character run in
    // the air.
    m_animComponent->PlayQueued(Variant(m_springGlide));
}

void ZoltAnimationControl::Event_OnSingleSpringGestureSuccess(CartesianDir direction) {
    if (direction == CartesianDir::None || m_danceAnims[int(direction)].empty()) return;
    const std::vector<std::string>& dances = m_danceAnims[int(direction)];
    m_animComponent->CrossFade(dances[m_rng.Next(int(dances.size()))], crossFadeSeconds);
}

void ZoltAnimationControl::Event_OnSpringDescent(float secondsLeft) {
    if (m_animComponent->IsPlaying(m_springBossAttack.recoilToSuccess)) m_animComponent->StopAll();
    StartRoutine(GlideToLand(AppModes::TimeInGame() + secondsLeft));
}

Routine ZoltAnimationControl::GlideToLand(float landTime) {
    if (m_bossOutcome != BossOutcome::Failure) {
        const Ref<ClipState> launch = m_animComponent->State(Variant(m_springLaunch));
        if (launch && launch->GetWrap() != Wrap::Loop) co_await WhilePlaying(launch, 1);
        Play(Variant(m_springLaunchToGlide), Wrap::Once);
        m_animComponent->PlayQueued(Variant(m_springGlide));
    }
    const Ref<ClipState> prepare = m_animComponent->State(Variant(m_springPrepareToLand));
    co_await Until([&] { return AppModes::TimeInGame() >= landTime - (prepare ? prepare->Length() : 0); });
    m_animComponent->StopAll();
    if (prepare) Play(prepare->Name(), Wrap::Hold);
    co_await WhilePlaying(prepare, 1);
    m_animComponent->StopAll();
    m_animComponent->Play(m_springLandIntoRun);
    m_groundSlamParticles.Play();
}

void ZoltAnimationControl::Event_OnBossAttackGestureStart() {
    StopEverything();
    Play(m_springBossAttack.ready, Wrap::Once);
    m_animComponent->PlayQueued(m_springBossAttack.idle);
}

void ZoltAnimationControl::Event_OnBossAttackGestureEndSuccess() {
    StopEverything();
    Play(m_springBossAttack.recoilToSuccess, Wrap::Hold);
}

void ZoltAnimationControl::Event_OnBossAttackGestureEndFailure(float) {
    StopEverything();
    m_bossOutcome = BossOutcome::Failure;
    Play(Variant(m_springLaunchToGlide), Wrap::Once);
    m_animComponent->PlayQueued(Variant(m_springGlide));
}

void ZoltAnimationControl::StartBossAttackAnim() {
    StopEverything();
    EnableAnimationInsteadOfBall(m_attackName);
    StartRoutine(AttackBoss());
}

// Throws the character as a ball at the boss's weak spot, and back.
Routine ZoltAnimationControl::AttackBoss() {
    const BossAttack& attack = *BossAttack::Current();
    const Ref<Object> target = attack.CurrentTransform();
    const float attackTime = attack.CurrentAttackTime(), recoilTime = attack.CurrentRecoilTime();
    const double began = Clock::Time();
    co_await CurlUp(false);
    const Vector3 start = GetObject().Position(), end = target ? target->Position() : start;
    co_await Dart(start, end, attackTime - float(Clock::Time() - began));

    HideBall();
    m_animComponent->StopAll();
    Play(m_springBossAttack.recoil, Wrap::Once);
    m_animComponent->PlayQueued(m_springBossAttack.idle);
    co_await Dart(end, start, recoilTime);
}

Routine ZoltAnimationControl::Dart(Vector3 from, Vector3 to, float seconds) {
    for (float time = Clock::FrameTime(); time < seconds; time += Clock::FrameTime()) {
        GetObject().SetPosition(Lerp(from, to, time / seconds));
        SpinBall();
        co_await NextFrame();
    }
    GetObject().SetPosition(to);
}

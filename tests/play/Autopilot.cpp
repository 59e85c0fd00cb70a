#include "play/Autopilot.h"
#include "common/AppModes.h"
#include "engine/scene/SpawnPool.h"
#include "run/bosses/Boss.h"
#include "run/bosses/BossMovementController.h"
#include "run/bosses/behaviours/BossAttack.h"
#include "run/bosses/hud/BossTargetReticule.h"
#include "run/bosses/weapons/BossMine.h"
#include "run/player/TargetManager.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/states/air/MotionPostAttackState.h"
#include "run/player/states/springs/MotionSpringBossAttackState.h"
#include "run/player/states/springs/MotionSpringGesturesState.h"
#include "run/powerups/monitors/VriskMeter.h"
#include "run/track/segments/TrackSegment.h"

namespace {

using Kind = TrackEntity::Kind;
using Lane = Track::Lane;
using Action = std::string_view;

constexpr Action nothing, left = "swipe left", right = "swipe right", jump = "swipe up", roll = "swipe down",
                          attack = "tap 0.5 0.5", boost = "BoostButton";
constexpr Kind toJump = Kind::Mine | Kind::ShortWall | Kind::SpikePit;
constexpr Kind toRoll = TrackEntity::RollUnderEntity | TrackEntity::GroundEnemy;

// In seconds. `swipeLag` passes until the game recognises a swipe. The leads say how long before an obstacle a move
// starts.
constexpr float swipeLag = 0.05f, jumpLead = 0.33f, rollLead = 0.45f, edgeLead = 0.1f, laneChangeTime = 0.25f;

// The track ahead, at the moment when a decision of this frame takes effect. Distances are in seconds from there.
class View {
public:
    explicit View(const ZoltSplineTracker& runner)
        : m_runner(runner), m_speed(ExpectedSpeed(runner)), m_here(runner.TrackPosition() + m_speed * m_delay) {}

    // Returns the time to the nearest of these things on a lane, or infinity. Includes things that the runner is
    // passing.
    float To(Kind kinds, Lane lane) const {
        float nearest = infinity;
        for (const auto& [distance, entity] : InSight(kinds, lane))
            if (entity->IsValid()) nearest = std::min(nearest, (distance - m_here) / m_speed);
        return nearest;
    }
    float ToHole(Lane lane) const {
        return ToPiece(
            [lane](const TrackSegment& piece) { return piece.IsMissingAnyLanes() && piece.IsMissingLane(lane); });
    }
    float ToChasm() const {
        return ToPiece([](const TrackSegment& piece) {
            return piece.PieceType() == TrackDatabase::PieceType::EmptyAir && !piece.EndSegment();
        });
    }
    float ToDeadEnd(Lane lane) const { return std::min(To(Kind::SolidWall, lane), ToHole(lane)); }
    float ToAnyDanger(Lane lane) const { return std::min(To(toJump | toRoll, lane), ToDeadEnd(lane)); }
    float SecondsTo(float ahead) const { return ahead / m_speed - m_delay; }
    int Rewards(Lane lane) const { return int(InSight(TrackEntity::Collectables, lane).size()); }

    bool InTheAir() const {
        return m_runner.HasJumpCurve() && (1 - m_runner.JumpPercent()) * Zolt::Handling()->JumpDuration() > m_delay;
    }

private:
    // Rounds a time up to whole frames.
    static float InFrames(float seconds) {
        const float frame = Clock::UnscaledFrameTime();
        return std::ceil(seconds / frame - 0.01f) * frame;
    }

    // Returns the speed to expect. After a boost or a stumble, the runner is soon back at running speed.
    static float ExpectedSpeed(const ZoltSplineTracker& runner) {
        if (Zolt::IsBoosting() || runner.IsRolling()) return runner.Speed();
        return Zolt::Handling()->RunSpeedAt(AppModes::TimeInGame());
    }
    // Returns a position that the runner will have passed before the next move begins, even if a roll slows the runner
    // down.
    float Passed() const { return Lerp(m_runner.TrackPosition(), m_here, 0.5f); }
    float Horizon() const { return m_here + m_speed * Autopilot::sight; }

    TrackInfo::DistanceEntities InSight(Kind kinds, Lane lane) const {
        TrackInfo::DistanceEntities found;
        m_runner.GetTrack()->Info().DistanceEntitiesInRange(Passed(), Horizon(), kinds, lane, found);
        return found;
    }

    float ToPiece(const auto& matches) const {
        for (Ref<TrackSegment> piece = m_runner.CurrentSegment(); piece && piece->TrackPosition() < Horizon();
             piece = piece->NextSegment())
            if (piece->TrackPosition() + piece->Length() > Passed() && matches(*piece))
                return (piece->TrackPosition() - m_here) / m_speed;
        return infinity;
    }

    const float m_delay = InFrames(Autopilot::reactionTime) + InFrames(swipeLag);
    const ZoltSplineTracker& m_runner;
    float m_speed, m_here;
};

Action Swipe(CartesianDir direction) { return std::array{jump, right, roll, left, nothing}[int(direction)]; }

Action Dance(const MotionSpringGesturesState& dance) {
    return dance.IsInGestureWindow() ? Swipe(dance.CurrentWindowGesture()) : nothing;
}

// Answers a boss's request for a swipe or a tap. Taps when the ring on the boss has nearly closed.
Action Strike(const BossAttack& chance) {
    if (!chance.IsInGestureWindow()) return nothing;
    const CartesianDir direction = BossAttack::ConvertGestureToDir(chance.CurrentWindowGesture());
    if (direction != CartesianDir::None) return Swipe(direction);
    const float phase = Scene::FindFirst<BossTargetReticule>()->AnimationPhase();
    return phase > 0.31f && phase < 0.36f ? attack : nothing;
}

// Leaves a lane that the boss has aimed or thrown at. Jumps over mines in the runner's lane; the distance to a mine
// says when.
Action Dodge(const ZoltSplineTracker& runner, const View& view, const Boss& boss) {
    std::array<bool, Track::LaneCount> threatened{};
    if (boss.GetObject().FindChild("Aim")->Active())
        threatened[int(boss.GetObject().Get<BossMovementController>().CurrentLane())] = true;

    const int lane = int(runner.GetLane());
    for (const Ref<Object>& thrown : boss.Weapons()->HandedOut()) {
        const int itsLane = int(runner.GetTrack()->GetLaneOfSpline(thrown->Get<BossWeapon>().GetSpline()));
        const float ahead = runner.GetObject().ToLocal(thrown->Position()).z;
        const Ref<BossMine> mine = thrown->Find<BossMine>();
        threatened[itsLane] |= mine ? ahead > 0 : ahead < 0;
        if (!mine || itsLane != lane) continue;
        const float seconds = view.SecondsTo(ahead + mine->DistanceToArming());
        if (seconds > 0 && seconds < jumpLead && !view.InTheAir()) return jump;
    }
    if (!threatened[lane]) return nothing;
    if (lane > 0 && !threatened[lane - 1]) return runner.IsStrafeFlipped() ? right : left;
    if (lane < 2 && !threatened[lane + 1]) return runner.IsStrafeFlipped() ? left : right;
    return nothing;
}

// Changes towards the lane that stays open longest. If several stay open, prefers the one with the most to collect.
Action ChangeLane(const View& view, Lane lane) {
    const auto worth = [&](Lane other) {
        return std::tuple(view.ToDeadEnd(other), view.Rewards(other), -std::abs(int(other) - int(lane)));
    };
    const Lane best = std::ranges::max({Lane::Middle, Lane::Left, Lane::Right}, {}, worth);
    if (best == lane) return nothing;

    const Lane next = Lane(int(lane) + (best < lane ? -1 : 1));
    const bool forced = view.ToDeadEnd(lane) < infinity;
    // If the runner needn't leave the lane, there must be time for one more move after the change of lanes.
    const float room = forced ? laneChangeTime : 2 * laneChangeTime + jumpLead;
    if (view.ToAnyDanger(next) < room && !(forced && view.ToDeadEnd(next) == view.ToDeadEnd(lane))) return nothing;
    if (!forced && std::min(view.ToAnyDanger(lane), view.ToChasm()) < room) return nothing;
    return next < lane ? left : right;
}

bool IsLeaperMarked() {
    const TargetManager& targets = *TargetManager::Instance();
    return targets.ActiveSnapfins() > 0 && targets.GetClosestAutoAttackableTarget({});
}

Action Decide(const ZoltSplineTracker& runner) {
    if (const auto dance = runner.CurrentState().As<MotionSpringGesturesState>()) return Dance(*dance);
    if (runner.CurrentState()->Is<MotionSpringBossAttackState>() && BossAttack::Current())
        return Strike(*BossAttack::Current());
    if (runner.IsSpringJumping() || runner.IsDead() || !runner.PastStartLine()) return nothing;

    const View view(runner);
    const Lane lane = runner.GetLane();
    if (const Ref<Boss> boss = Boss::GetInstance()) {
        const bool isQuiet = !runner.IsStrafeFlipped() && boss->Weapons()->HandedOut().empty();
        return isQuiet ? ChangeLane(view, lane) : Dodge(runner, view, *boss);
    }
    if (IsLeaperMarked()) return runner.IsAttacking() ? nothing : attack;
    if (Zolt::IsBoosting()) return ChangeLane(view, lane);
    if (view.ToChasm() < edgeLead) return view.InTheAir() || runner.TrackerOverGap() ? nothing : jump;

    const float hurdle = view.To(toJump, lane), gate = view.To(toRoll, lane);
    if (hurdle > 0 && hurdle < jumpLead && hurdle < gate && !view.InTheAir()) return jump;
    if (gate > 0 && gate < rollLead && gate < hurdle && !(runner.IsRolling() && gate < laneChangeTime)) return roll;
    if (const Action change = ChangeLane(view, lane); change != nothing) return change;

    const bool atLeisure = std::min(view.ToAnyDanger(lane), view.ToChasm()) == infinity;
    return atLeisure && VriskMeter::Instance()->CanVriskMeterBeTriggered() ? boost : nothing;
}

}

void Autopilot::Steer() {
    const Ref<ZoltSplineTracker> runner = Zolt::Tracker();
    if (!AppModes::InGame() || !runner || !runner->CurrentState()) {
        m_decided = nothing;
        return;
    }

    // In a chain of attacks, tap again and again.
    if (runner->CurrentState()->Is<MotionPostAttackState>() && IsLeaperMarked()) {
        if (!m_hand.IsBusy()) m_hand.Do(attack);
        m_decided = nothing;
        return;
    }

    const double waited = Clock::UnscaledTime() - m_decidedAt;
    if (m_decided == nothing) {
        if (waited < reactionTime + swipeLag + Clock::UnscaledFrameTime()) return; // the last move doesn't show yet
        m_decided = Decide(*runner);
        if (m_decided != nothing) m_decidedAt = Clock::UnscaledTime();
    } else if (waited >= reactionTime && !m_hand.IsBusy()) {
        const auto dance = runner->CurrentState().As<MotionSpringGesturesState>();
        if (m_decided == boost) m_hand.Tap(boost);
        // Don't make a swipe of the dance too late, because the dance may ask for the next one by now.
        else if (!dance || Dance(*dance) == m_decided) m_hand.Do(m_decided);
        m_decided = nothing;
    }
}

// This file contains the part of the TutorialSystem that stops the runner before each obstacle, until the player makes
// the right gesture.
#include "common/events/EventDispatch.h"
#include "engine/text/Unicode.h"
#include "progress/tutorial/TutorialProgress.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/input/ZoltController.h"
#include "run/player/states/air/MotionDiveState.h"
#include "run/powerups/monitors/VriskMonitor.h"
#include "run/tutorial/TutorialObstacle.h"
#include "run/tutorial/TutorialSystem.h"

namespace {

using Kind = TrackEntity::Kind;

constexpr std::string_view strafeLesson = "tutorialstrafebegin", attackLesson = "tutorialattackbegin";
// The runner slows down before an obstacle, and would never quite reach the stopping point. So stop the runner after
// 99% of the distance.
constexpr float closeEnough = 0.99f;

bool IsInTheAir() { return Zolt::Tracker()->HasJumpCurve() || Zolt::Tracker()->IsAttacking(); }

}

TutorialObstacle* TutorialSystem::NotifyObstacle(const std::shared_ptr<TrackEntity>& entity, float distance,
                                                 std::string_view templateName, TutorialObstacle* associated) {
    if (!s_instance || !s_instance->m_trackTutorialActive) return nullptr;
    for (const auto& obstacle : s_instance->m_obstacles) {
        if (obstacle->distance == distance) {
            obstacle->entities.push_back(entity);
            return nullptr;
        }
        // Make the runner stop only once for all enemies of the attack lesson.
        if (obstacle->templateName == attackLesson && templateName == attackLesson) return nullptr;
    }
    const TutorialObstacle obstacle{{entity}, distance, std::string(templateName), associated};
    return s_instance->m_obstacles.emplace_back(std::make_unique<TutorialObstacle>(obstacle)).get();
}

void TutorialSystem::Restart() {
    m_guaranteeAnimalFriend = m_celebrateNextAnimalFriend = false;
    EnableAllControls(true);
    if (!TutorialProgress::Instance()->ShowsTutorial()) return;
    for (const auto& obstacle : m_obstacles) obstacle->passed = false;
    TakeNextObstacle();
    EventDispatch::GenerateEvent("TutorialSystemRestarted");
}

void TutorialSystem::CompleteCurrentObstacle() {
    EventDispatch::GenerateEvent("TutorialGestureComplete");
    EnableAllControls(true);
    m_currentObstacle->passed = true;
    TakeNextObstacle();
}

void TutorialSystem::TakeNextObstacle() {
    const auto next = std::ranges::find(m_obstacles, false, &TutorialObstacle::passed);
    m_currentObstacle = next == m_obstacles.end() ? nullptr : next->get();
    if (m_trackTutorialActive) SetPendingAction();
}

// Sets the action that the player must take at the current obstacle. Disables jumping and rolling until the runner is
// near the obstacle.
void TutorialSystem::SetPendingAction() {
    m_currentActionTaken = nullptr;
    if (!m_currentObstacle) return;
    const std::string& name = m_currentObstacle->templateName;
    const auto ask = [this](ActionTaken action) {
        m_currentActionTaken = action;
        EnableAllControlsExceptStrafe(false);
    };
    if (ToLower(name).contains(strafeLesson)) {
        ask(&TutorialSystem::HasLeftBlockedLanes);
        EnableStrafe(/*left=*/false, /*right=*/false);
    } else if (ToLower(name).contains("tutorialjumpbegin")) {
        ask(&TutorialSystem::IsJumping);
    } else if (name.contains("tutorialrollbegin") || name.contains(attackLesson)) {
        ask(&TutorialSystem::IsRollingOrAttacking);
    } else if (name.contains("tutorialvriskautotrigger")) {
        m_currentActionTaken = &TutorialSystem::IsBoosting;
    } else if (name.contains("tutorialsnapfin")) {
        ask(m_currentObstacle->Is(Kind::GapStart) ? &TutorialSystem::HasJumpedIntoGap
                                                  : &TutorialSystem::HasTappedGapEnemy);
        EventDispatch::RegisterInterest("AllowSnapfinInput", this, &TutorialSystem::Event_AllowSnapfinInput);
    }
}

bool TutorialSystem::HasLeftBlockedLanes() {
    return std::ranges::count(m_currentObstacle->entities, Zolt::Tracker()->GetLane(), &TrackEntity::Lane) == 0;
}

// Returns true during a jump. Also during a dive, because a runner who had to wait in the air could never land.
bool TutorialSystem::IsJumping() {
    const ZoltSplineTracker& runner = *Zolt::Tracker();
    return runner.IsJumping() || runner.CurrentState()->Is<MotionDiveState>();
}

// Returns true during a roll or an attack. Also during a dive, which ends in a roll, and during the automatic jump at
// the beginning of an attack.
bool TutorialSystem::IsRollingOrAttacking() {
    const ZoltSplineTracker& runner = *Zolt::Tracker();
    return runner.IsRolling() || runner.CurrentState()->Is<MotionDiveState>() || runner.IsAttacking() ||
           Zolt::Controller()->IsAutoJumpActive();
}

bool TutorialSystem::IsBoosting() { return VriskMonitor::IsVrisking(); }

bool TutorialSystem::HidesTargets() {
    return s_instance && s_instance->m_trackTutorialActive &&
           s_instance->m_currentActionTaken == &TutorialSystem::HasJumpedIntoGap && !IsInTheAir();
}

// If the runner is jumping over the gap, returns true, and makes the jump stop at its highest point.
bool TutorialSystem::HasJumpedIntoGap() {
    if (!IsInTheAir()) return false;
    ZoltPhysics::AccelerateZolt(1);
    ZoltPhysics::PauseJump(true);
    return true;
}

bool TutorialSystem::HasTappedGapEnemy() {
    if (m_waitingForChopping) {
        EventDispatch::UnregisterInterest("AllowSnapfinInput", this);
        return false;
    }
    ZoltPhysics::PauseJump(false);
    EnableStrafe_LeftAndRight();
    EventDispatch::GenerateEvent("TutorialSnapfinTapEnd");
    return true;
}

void TutorialSystem::Event_AllowSnapfinInput(bool allowed) {
    if (!allowed) return;
    // Wait for a tap on the enemy above the gap, unless the runner is already attacking.
    m_waitingForChopping = !Zolt::Tracker()->IsAttacking();
    if (m_waitingForChopping) EventDispatch::GenerateEvent("TutorialSnapfinTapBegin");
}

bool TutorialSystem::IsNearObstacle(float trackPosition) const {
    return m_trackTutorialActive && m_currentObstacle &&
           trackPosition > m_currentObstacle->distance - m_startSpeedDownDistance;
}

// Returns true while the runner must wait at the current obstacle for the player's gesture. `trackPosition` is the
// runner's position. During a boost, the runner never waits.
bool TutorialSystem::MustWait(float trackPosition) {
    const bool isBoosting = Zolt::IsBoosting();
    if (isBoosting) m_waitingForChopping = false;
    return m_currentActionTaken && !(this->*m_currentActionTaken)() && !isBoosting &&
           trackPosition < m_currentObstacle->distance;
}

float TutorialSystem::SlowdownProgress(float trackPosition) const {
    if (m_currentObstacle->Is(Kind::GapEnemy)) return 1;
    return InverseLerp(m_startSpeedDownDistance, m_stopCompletelyDistance, m_currentObstacle->distance - trackPosition);
}

float TutorialSystem::SpeedAfterAction(float trackPosition) const {
    return 1 - m_slowdownAndAccelerateProgression.Evaluate(m_currentObstacle->distance - trackPosition) /
                   m_stopCompletelyDistance;
}

void TutorialSystem::CheckObstaclesToSpeedDown(float trackPosition) {
    if (!IsNearObstacle(trackPosition)) return;
    if (MustWait(trackPosition)) {
        if (m_currentActionTaken != &TutorialSystem::HasLeftBlockedLanes) EnableStrafe(/*left=*/false, /*right=*/false);
        const float progress = SlowdownProgress(trackPosition);
        m_deceleration = m_slowdownAndAccelerateProgression.Evaluate(progress > closeEnough ? 1 : progress);
        return ZoltPhysics::SlowZolt(m_deceleration);
    }
    if (!m_currentObstacle->Is(Kind::GapStart)) ZoltPhysics::AccelerateZolt(SpeedAfterAction(trackPosition));
    if (trackPosition > m_currentObstacle->distance + m_distanceToEnableControlsOnceObstaclePassed)
        CompleteCurrentObstacle();
}

float TutorialSystem::GetCurrentTimescaleForTutorial() {
    if (!s_instance) return 1;
    TutorialSystem& self = *s_instance;
    const float here = self.m_cachedDistance;
    if (!self.IsNearObstacle(here)) return 1;
    if (self.MustWait(here))
        return Clamp01(1 - self.m_slowdownAndAccelerateProgression.Evaluate(self.SlowdownProgress(here)));
    if (self.m_currentObstacle->Is(Kind::GapStart)) return 1;
    return Clamp(self.SpeedAfterAction(here), ZoltPhysics::GetZoltTimeScale(), 1);
}

#include "run/player/states/endings/MotionSplatState.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"
#include "run/player/ZoltHandling.h"
#include "run/player/ZoltSplineTracker.h"
#include "run/player/looks/ZoltAnimationControl.h"
#include "run/player/looks/ZoltAudioControl.h"

namespace {

constexpr float creepingSpeed = 0.01f;
constexpr float straightDegrees = 0.5f, curvatureScope = 2;
constexpr float sinkingSpeed = 5, catchUpFactor = 1.1f;
constexpr float lyingHeight = 1;

bool IsOnStraight(const SplineTracker& tracker) {
    const Ref<Spline> lane = tracker.Target();
    return lane && lane->CalculateCurvatureAt(tracker.CurrentDistance(), curvatureScope) <= straightDegrees;
}

}

void MotionSplatState::Enter() {
    SplineTracker& tracker = Tracker();
    if (m_splatType == SplatType::Stationary && IsOnStraight(tracker)) m_splatType = SplatType::Backwards;
    m_startSpeed = creepingSpeed;
    if (m_splatType != SplatType::Stationary) m_startSpeed += tracker.TrackSpeed() * Handling().SplatRestitution();
    tracker.Start(m_startSpeed, tracker.CurrentDistance(),
                  m_splatType == SplatType::Forwards ? Direction_1D::Forwards : Direction_1D::Backwards);

    m_splatDuration = Zolt::AnimationControl()->StartSplatAnim(m_splatType);
    EventDispatch::GenerateEvent("OnZoltDeath", m_reason);
    EventDispatch::GenerateEvent("OnZoltSplat");
    Zolt::AudioControl()->PlayDeathSFX();
}

LightweightTransform MotionSplatState::CalculateNewTransform(const TransformParameters& frame) {
    m_splatTimer += Clock::FrameTime();
    GetPhysics().SetTargetSpeed(m_splatTimer < m_splatDuration ? m_startSpeed * (1 - m_splatTimer / m_splatDuration)
                                                               : 0);

    const LightweightTransform lane = Tracker().CurrentSplineTransform();
    const float step = std::max(Tracker().UpdatePosition(), sinkingSpeed * Clock::FrameTime()) * catchUpFactor;
    const Vector3 position = MoveTowards(frame.currentTransform.Location(), lane.Location(), step);
    // Keep the runner facing ahead, even if the runner is thrown back along the lane.
    const Quaternion rotation =
        m_splatType == SplatType::Forwards ? lane.Orientation() : LookRotation(-lane.Forwards(), lane.Up());

    const bool lying = position.y - lane.Location().y < lyingHeight;
    if (lying && m_splatTimer >= m_splatDuration + Handling().PostDeathPoseDuration()) DoDeath();
    return {position, rotation};
}

#include "run/bosses/weapons/BossMissile.h"

REGISTER_TYPE(BossMissile);

void BossMissile::Fire(Vector3 launchPoint, const SplineTracker& bossTracker, Ref<Spline> lane, float offsetAboveSpline,
                       float speed, float angularVelocity) {
    m_tracker = bossTracker;
    m_tracker->Start(bossTracker.CurrentSplineTransform().Location(), lane, speed);
    m_localOffsetToSpawnPoint = launchPoint - m_tracker->CurrentSplineTransform().Location();
    m_offsetFromSpline = Direction::up * offsetAboveSpline;
    m_angularVelocity = angularVelocity;
    m_timer = 0;
    UpdateTransform(0);
}

void BossMissile::OnUpdate() {
    if (!m_tracker) return;
    UpdateTransform(Clock::FrameTime());
    m_timer += Clock::FrameTime();
}

void BossMissile::UpdateTransform(float deltaTime) {
    const auto shareOf = [this](float duration) { return Clamp01(m_timer / std::max(duration, 0.001f)); };
    m_tracker->UpdatePositionByDelta(m_tracker->TrackSpeed() * deltaTime);
    const LightweightTransform& lane = m_tracker->CurrentSplineTransform();
    const Vector3 offset = Lerp(m_localOffsetToSpawnPoint, m_offsetFromSpline, shareOf(m_transitionToSplineDuration));
    GetObject().SetPose(lane.Location() + offset, lane.Orientation());

    if (!m_objectToRotate) return;
    m_objectToRotate->SetLocalRotation(FromAxisAngle(Direction::forward, m_angularVelocity * m_timer));
    m_objectToRotate->SetLocalScale(Vector3(Lerp(0.5f, 1, shareOf(m_growDuration))));
}

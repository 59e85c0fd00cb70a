#include "run/player/ZoltHandling.h"
#include "common/events/EventDispatch.h"
#include "run/player/Zolt.h"

REGISTER_TYPE(ZoltHandling);

void ZoltHandling::OnCreate() {
    Zolt::Initialise();
    EventDispatch::RegisterInterest("OnNewGameStarted", this, &ZoltHandling::Event_OnNewGameStarted);
    EventDispatch::RegisterInterest("OnNewGameHudShown", this, &ZoltHandling::Event_OnNewGameHudShown);
}

// Returns the distance that the runner covers in this time window. The speed grows evenly, so the speed in the middle
// of the window is the average.
float ZoltHandling::CalculatePositionDelta(float windowStartTime, float windowDuration) const {
    return CalculateVelocityAt(windowStartTime + windowDuration / 2) * windowDuration;
}

bool ZoltHandling::CanRoll(float timeNotRolling, int boostsUsed) const {
    return timeNotRolling >= m_rollCoolDownDuration || boostsUsed < m_rollMaxNumBoosts;
}

ZoltHandling::RollStats ZoltHandling::CalculateRollStats(float currentGameTime) const {
    const float velocity = CalculateVelocityAt(currentGameTime);
    const float spinUpDuration = m_rollDuration * m_rollDurationProportionSpinningUp;
    const float distance = CalculatePositionDelta(currentGameTime, m_rollDuration);
    return {.duration = m_rollDuration,
            .startVelocity = velocity,
            .spinUpDuration = spinUpDuration,
            .spinUpVelocity = velocity,
            .spinVelocity = (distance - spinUpDuration * velocity) / (m_rollDuration - spinUpDuration),
            .distanceCovered = distance};
}

JumpAnimationCurve ZoltHandling::GetNewSpringJumpCurve(float heightAboveLowGround) {
    m_springHeight.ReplaceKey(0, {.value = heightAboveLowGround, .outSlope = m_springHeight.Keys().at(0).outSlope});
    return {0, m_springHeight};
}

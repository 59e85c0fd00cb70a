#pragma once
#include "run/rings/RingBounce.h"

// A lost ring that flies one arc and meets nothing: for devices without rigid bodies.
class RingBounceFake : public RingBounce {
public:
    void ResetBounce(Vector3 from, float runnerSpeed, Vector3 forward) override;
    void UpdateBounce() override;
    Vector3 GetBouncePosition() const override { return m_position; }

private:
    Vector3 m_position, m_velocity;
};

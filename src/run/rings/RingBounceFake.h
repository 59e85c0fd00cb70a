#pragma once
#include "run/rings/RingBounce.h"

// A lost ring that flies in one arc and collides with nothing. For devices on which rigid bodies are switched off.
class RingBounceFake : public RingBounce {
public:
    void ResetBounce(Vector3 from, float runnerSpeed, Vector3 forward) override;
    void UpdateBounce() override;
    Vector3 GetBouncePosition() const override { return m_position; }

private:
    Vector3 m_position, m_velocity;
};

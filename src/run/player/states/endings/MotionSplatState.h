#pragma once
#include "run/player/states/endings/MotionDeathState.h"

// Death by a crash: the runner is thrown back, slides on or stops, and then lies there for a moment.
class MotionSplatState final : public MotionDeathState {
public:
    MotionSplatState(SplatType type, std::string_view reason) : m_splatType(type), m_reason(reason) {}

    void Enter() override;
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;

    Next OnSplat(SplatType, std::string_view) override { return {}; }

private:
    SplatType m_splatType;
    std::string m_reason;
    float m_startSpeed = 0, m_splatDuration = 0, m_splatTimer = 0;
};

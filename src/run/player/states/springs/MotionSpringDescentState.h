#pragma once
#include "run/player/states/ground/LaneChange.h"
#include "run/player/states/springs/MotionSpringState.h"

// The end of a spring jump: the runner glides down and lands near the start of a new track, at running speed.
class MotionSpringDescentState final : public MotionSpringState {
public:
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;
    Next OnStrafe(SideDirection direction) override;

private:
    struct Glide {
        float duration, startSpeed, landingSpeed;
    };

    static Glide PlanGlide();
    void Event_OnTrackGenerationComplete() override { m_glide.reset(); }

    std::optional<Glide> m_glide;
    LaneChange m_laneChange;
    Vector3 m_lastGroundPosition;
};

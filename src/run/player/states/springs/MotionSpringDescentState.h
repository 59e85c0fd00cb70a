#pragma once
#include "run/player/states/ground/LaneChange.h"
#include "run/player/states/springs/MotionSpringState.h"

// The glide down onto the new track, at a pace that lands him just past its start and at running speed.
class MotionSpringDescentState final : public MotionSpringState {
public:
    LightweightTransform CalculateNewTransform(const TransformParameters& frame) override;
    Next OnStrafe(SideDirection direction) override;

private:
    struct Glide {
        float duration, startSpeed, landingSpeed;
    };

    static Glide PlanGlide();
    static void CarryCameraAlong(Vector3 offset);
    void Event_OnTrackGenerationComplete() override { m_glide.reset(); }

    std::optional<Glide> m_glide;
    LaneChange m_laneChange;
    Vector3 m_lastGroundPosition;
};

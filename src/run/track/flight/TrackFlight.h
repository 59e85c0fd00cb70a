#pragma once
#include "run/lanes/SplineTracker.h"

// Flies along the middle lane of an endless track, without a runner or a menu: to look at zones and what stands in
// them. It loads what the track needs by itself. The one object of the scene "track"; the camera is its child.
class TrackFlight : public Component {
public:
    bool IsFlying() const { return m_tracker.CanUpdate(); }
    float TrackPosition() const;
    void SetSpeed(float speed);

protected:
    void OnStart() override { StartRoutine(Prepare()); }
    void OnUpdate() override;

private:
    Routine Prepare();
    Routine ShowSurroundings();
    void Event_OnTrackGenerationComplete();
    void Land() { m_tracker = {}; }
    Ref<Spline> CurrentSpline() const { return m_tracker.Target(); }

    std::string m_worldScene; // with the generators, light and music
    float m_speed = 30;

    SplineTracker m_tracker;

    DESCRIBE(TrackFlight, Component, m_worldScene, m_speed)
};

#pragma once
#include "run/lanes/SplineTracker.h"

// Moves a camera along the middle lane of an endless track, without a runner or menus, to show zones and the objects in
// them. Used in the scene "track".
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

    std::string m_worldScene; // the scene with the TrackGenerator, the lights and the music
    float m_speed = 30;

    SplineTracker m_tracker;

    DESCRIBE(TrackFlight, Component, m_worldScene, m_speed)
};

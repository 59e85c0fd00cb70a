#pragma once
#include "run/bosses/Drift.h"
#include "run/lanes/SplineTracker.h"
#include "run/player/MovementInfo.h"

// Moves the boss to a fixed place in the world, or along a lane at a fixed distance from the runner.
class BossMovementController : public Component {
public:
    struct MovementParameters {
        Vector3 destination; // relative to the boss's SplineTracker, if moveWithTracker is true
        float duration = 0;
        bool faceMovementDirection = false;
        Quaternion orientation = noRotation; // ignored while the boss glides along a lane
        bool moveWithTracker = false;
        Track::Lane lane = Track::Lane::Middle;
        float splineDistanceFromZolt = 0; // distance ahead of the runner
    };

    // Starts a new movement in the next update.
    void MoveToDestination(const MovementParameters& parameters, bool useDrift, bool snapToDestination);
    // Changes the destination of the current movement. The lane and the duration stay the same.
    void MoveToDestination(Vector3 destination, bool useDrift, bool snapToDestination = false);
    void SetOrientation(Vector3 direction, bool trackerSpace = false);
    void SetUseDrift(bool useDrift) { m_useDrift = useDrift; }

    bool IsInDesiredPosition(float error) const { return Distance(m_request.destination, m_location) <= error; }
    float MovementProgress() const { return m_travelProgress; }
    Track::Lane CurrentLane() const { return m_request.lane; }
    float SplineDistanceFromZolt() const { return m_request.splineDistanceFromZolt; }
    float SplineDistanceTravelled() const { return m_splineDistanceTravelled; }
    const SplineTracker* GetTracker() const { return m_tracker ? &*m_tracker : nullptr; } // don't keep the pointer
    // Returns this lane of the segment that the boss's tracker is on, or null.
    Ref<Spline> SplineOfLane(Track::Lane lane) const;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void OnZoltMovement(const MovementInfo& movement);
    void ConfigureTracker();
    void MoveFreely();
    Vector3 WorldLocation() const;

    Vector3 m_driftOffsets, m_driftSpeed;
    float m_driftFadeTime = 1; // change of the drift's strength per second, not a time

    MovementParameters m_request;
    bool m_configureTracker = false, m_snapToDestination = false, m_useDrift = false;
    std::optional<SplineTracker> m_tracker;
    float m_splineDistanceTravelled = 0;

    Vector3 m_startLocation, m_location; // relative to the tracker, if there is one
    Quaternion m_orientation = noRotation;
    float m_travelProgress = 0;
    Drift m_drift;

    DESCRIBE(BossMovementController, Component, m_driftOffsets, m_driftSpeed, m_driftFadeTime)
};

#pragma once
#include "run/bosses/Drift.h"
#include "run/lanes/SplineTracker.h"
#include "run/player/MovementInfo.h"

// Moves the boss where his behaviours send him: to a place in the world, or to one beside a tracker of his own that
// rides along a lane at a fixed distance from the runner.
class BossMovementController : public Component {
public:
    struct MovementParameters {
        Vector3 destination; // from the tracker, if he moves with one
        float duration = 0;
        bool faceMovementDirection = false;
        Quaternion orientation = noRotation; // beside a tracker it counts only for a snap
        bool moveWithTracker = false;
        Track::Lane lane = Track::Lane::Middle;
        float splineDistanceFromZolt = 0; // ahead of him
    };

    // The tracker is set up in the next update.
    void MoveToDestination(const MovementParameters& parameters, bool useDrift, bool snapToDestination);
    // Another destination for the last parameters.
    void MoveToDestination(Vector3 destination, bool useDrift, bool snapToDestination = false);
    void SetOrientation(Vector3 direction, bool trackerSpace = false);
    void SetUseDrift(bool useDrift) { m_useDrift = useDrift; }

    bool IsInDesiredPosition(float error) const { return Distance(m_request.destination, m_location) <= error; }
    float MovementProgress() const { return m_travelProgress; }
    Track::Lane CurrentLane() const { return m_request.lane; }
    float SplineDistanceFromZolt() const { return m_request.splineDistanceFromZolt; }
    float SplineDistanceTravelled() const { return m_splineDistanceTravelled; }
    const SplineTracker* GetTracker() const { return m_tracker ? &*m_tracker : nullptr; } // not to be kept
    // Of the segment that his tracker is on.
    Ref<Spline> SplineOfLane(Track::Lane lane) const;

protected:
    void OnCreate() override;
    void OnUpdate() override;

private:
    void OnZoltMovement(const MovementInfo& movement);
    void ConfigureTracker();
    void MoveFreely();
    Vector3 WorldLocation() const;

    // Authored
    Vector3 m_driftOffsets, m_driftSpeed;
    float m_driftFadeTime = 1; // strength a second

    MovementParameters m_request;
    bool m_configureTracker = false, m_snapToDestination = false, m_useDrift = false;
    std::optional<SplineTracker> m_tracker;
    float m_splineDistanceTravelled = 0;

    Vector3 m_startLocation, m_location; // as the destination counts
    Quaternion m_orientation = noRotation;
    float m_travelProgress = 0;
    Drift m_drift;

    DESCRIBE(BossMovementController, Component, m_driftOffsets, m_driftSpeed, m_driftFadeTime)
};

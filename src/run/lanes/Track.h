#pragma once
#include "run/lanes/SplineUtils.h"

class TrackInfo;

// Connects the splines that form the lanes of the track: finds the next spline, and the splines in the neighbouring
// lanes. The subclass TrackGenerator builds the track.
class Track : public Component {
public:
    ENUMERATION(Lane, Left, Middle, Right)
    static constexpr int LaneCount = 3;

    Track();
    ~Track() override;

    virtual bool IsAvailable() const { return true; }
    virtual Ref<Spline> StartSpline() const { return m_startSpline; }
    virtual SplineUtils::SplineParameters GetSplineToSideOf(Ref<Spline> fromSpline,
                                                            const LightweightTransform& fromTransform,
                                                            SideDirection toDirection) const;
    virtual Ref<Spline> GetNextSpline(const SplineTracker& stoppedTracker) const;
    virtual Lane GetLaneOfSpline(Ref<Spline>) const { return Lane::Middle; }
    virtual PooledList<Ref<Spline>> GetParallelSplineCandidates(Ref<Spline> spline) const;

    SplineUtils::SplineParameters GetSplineStartNearest(Vector3 position, float maxSqrError,
                                                        Direction_1D direction = Direction_1D::Forwards) const;
    SplineUtils::SplineParameters GetNearestSpline(Vector3 position, Vector3 forwards) const;

    // Moves the tracker onto the next spline, if there is one. Add this function to the tracker's OnStop().
    void OnSplineStop(SplineTracker& stoppedTracker);
    // Returns the distance from the start of the run. It is measured along the middle lane, even if the tracker is in
    // another lane.
    static float CalculateTrackPositionOfTracker(const SplineTracker& tracker);

    // Don't keep the reference: each new track has a new TrackInfo.
    TrackInfo& Info() const { return *m_trackInfo; }
    void EnsureTrackInfoAvailable();

protected:
    void OnCreate() override;
    virtual void RegisterEvents() {}

private:
    Ref<Spline> m_startSpline;
    std::unique_ptr<TrackInfo> m_trackInfo;

    DESCRIBE(Track, Component, m_startSpline)
};

#pragma once
#include "run/lanes/SplineUtils.h"

class TrackInfo;

// The track as all that moves along it sees it: which spline lies beside or after another, and what stands where.
// This class finds the answers among the splines below its object; the TrackGenerator knows them from its pieces.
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

    // For a tracker's OnStop: puts it onto the next spline, if there is one.
    void OnSplineStop(SplineTracker& stoppedTracker);
    // From the start of the run, along the middle lane whatever lane it is in.
    static float CalculateTrackPositionOfTracker(const SplineTracker& tracker);

    // Not to be kept: every new track has a new one.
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

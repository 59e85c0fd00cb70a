#pragma once
#include "core/maths/LightweightTransform.h"
#include "core/maths/Utils.h"
#include "engine/scene/SpawnPool.h"
#include "run/lanes/Directions.h"
#include "run/lanes/SplineKnot.h"

class TrackSegment;

// A path through the knots below its object, evaluated by distance: one lane of a track segment. It measures itself
// once and then costs nothing. Results are in the world, and follow the object if that is moved.
class Spline : public Component, public Pooled {
public:
    ENUMERATION(Type, Linear, Curved)
    ENUMERATION(ControlPoint, Start, End)
    static constexpr float finestAccuracy = 0.05f;

    // Where a tracker's last evaluation ended, so that the next need not walk from the first knot. It only moves
    // forwards: a smaller distance gives the start of its knot, unless its direction is backwards.
    struct TrackerContext {
        void Reset() { *this = {direction}; }
        bool IsReset() const { return knot < 0; }

        Direction_1D direction = Direction_1D::Forwards;
        int knot = -1;
        float splineDistance = -1; // at which that knot lies
    };

    // The four control points of one Catmull-Rom segment, which runs from the second to the third.
    using ControlList = std::array<Vector3, 4>;
    static Vector3 CalculatePoint(const ControlList& controls, float t);
    static Vector3 CalculateTangent(const ControlList& controls, float t);

    float Length() const { return m_length; }
    void SetLength(float length) { m_length = length; }
    int KnotCount() const { return int(m_knots.size()); }
    std::span<const Ref<SplineKnot>> Knots() const { return m_knots; }
    SplineKnot& operator[](int index) const { return *m_knots.at(index); }
    Ref<TrackSegment> GetTrackSegment(); // two levels above; none for a spline that is no lane
    std::string ToString() const;

    // Beyond the end it gives the last knot.
    LightweightTransform GetTransform(float distance, TrackerContext* context = nullptr) const;
    // By the chords between the knots.
    Utils::ClosestPoint EstimateDistanceAlongSpline(Vector3 position) const;
    // The turn in degrees between `scope` before and `scope` after the position, for each half of the scope.
    float CalculateCurvatureAt(float position, float scope) const;
    // Mirrored beyond that end; zero with fewer than three knots.
    Vector3 GetControlPoint(ControlPoint end) const;

    Type SplineType() const { return m_splineType; }
    void SetSplineType(Type type);
    float SplineAccuracy() const { return m_splineAccuracy; } // the distance between samples
    void SetSplineAccuracy(float accuracy);

    bool CalculateIsDirty() const;
    void ForceRecacheNextUpdate();
    void Cache();    // measures, if need be
    void Finalise(); // measures for the last time

    // For the runner's tracker only.
    Listeners<Spline&>& OnTrackStart() { return m_onTrackStart; }
    Listeners<Spline&>& OnTrackEnd() { return m_onTrackEnd; }
    void OnStartTracking() { m_onTrackStart(*this); }
    void OnEndTracking() { m_onTrackEnd(*this); }

    // Editing. Without a position, a new knot lies one unit beyond that end.
    SplineKnot& CreateNewKnot(ControlPoint end, std::optional<Vector3> position = {});
    SplineKnot& CreateKnotCopyFrom(const SplineKnot& source, int newIndex); // in the middle of the segment it splits
    SplineKnot& AddKnotBefore(const SplineKnot& knot);
    SplineKnot& AddKnotAfter(const SplineKnot& knot);
    int GetKnotPosition(const SplineKnot& knot) const; // throws for a stranger
    void RenameKnots();
    void OnKnotDestruction(const SplineKnot& knot);

protected:
    void OnCreate() override;
    void OnStart() override { Cache(); }
    void OnUpdate() override { Cache(); }
    void OnSpawned() override { ForceRecacheNextUpdate(); }

private:
    bool IsCurve() const { return m_splineType == Type::Curved && KnotCount() > 2; }
    ControlList GetControlPointsFor(int knot) const;
    ControlList GetControlUpsFor(int knot) const;
    SplineKnot::Measures MeasureSegment(int knot) const;
    LightweightTransform AtEnd() const;
    LightweightTransform WalkLines(float distance) const;
    LightweightTransform WalkCurve(float distance, TrackerContext& context) const;
    LightweightTransform WalkSegment(int knot, float distance) const;

    std::vector<Ref<SplineKnot>> m_knots; // those of its children, if none are authored
    float m_splineAccuracy = 1;

    Type m_splineType = Type::Curved;
    float m_length = 0;
    int m_cachedKnotCount = -1;
    bool m_finalised = false;
    Ref<TrackSegment> m_trackSegment;
    Listeners<Spline&> m_onTrackStart, m_onTrackEnd;

    DESCRIBE(Spline, Component, m_knots, m_splineAccuracy)
};

#pragma once
#include "core/maths/LightweightTransform.h"
#include "core/maths/Utils.h"
#include "engine/scene/SpawnPool.h"
#include "run/lanes/Directions.h"
#include "run/lanes/SplineKnot.h"

class TrackSegment;

// A path through the SplineKnots on its child objects, usually one lane of a TrackSegment. Converts a distance along
// the path to a position in the world.
class Spline : public Component, public Pooled {
public:
    ENUMERATION(Type, Linear, Curved)
    ENUMERATION(ControlPoint, Start, End)
    static constexpr float finestAccuracy = 0.05f;

    // Makes repeated calls of GetTransform faster: each call continues where the previous one stopped. Call Reset()
    // before passing a smaller distance.
    struct TrackerContext {
        void Reset() { *this = {direction}; }
        bool IsReset() const { return knot < 0; }

        Direction_1D direction = Direction_1D::Forwards;
        int knot = -1;
        float splineDistance = -1; // distance from the start of the spline to `knot`
    };

    // The four control points of a Catmull-Rom segment. The curve runs from the second to the third.
    using ControlList = std::array<Vector3, 4>;
    static Vector3 CalculatePoint(const ControlList& controls, float t);
    static Vector3 CalculateTangent(const ControlList& controls, float t);

    float Length() const { return m_length; }
    void SetLength(float length) { m_length = length; }
    int KnotCount() const { return int(m_knots.size()); }
    std::span<const Ref<SplineKnot>> Knots() const { return m_knots; }
    SplineKnot& operator[](int index) const { return *m_knots.at(index); }
    Ref<TrackSegment> GetTrackSegment(); // null if the spline isn't a lane of a track segment
    std::string ToString() const;

    // Returns the position and rotation at a distance. Beyond the end of the spline, returns those of the last knot.
    LightweightTransform GetTransform(float distance, TrackerContext* context = nullptr) const;
    // Treats the spline as straight lines between its knots, so the result is approximate.
    Utils::ClosestPoint EstimateDistanceAlongSpline(Vector3 position) const;
    // Returns how sharply the spline bends at this position. `scope` is how far before and after the position the bend
    // is measured.
    float CalculateCurvatureAt(float position, float scope) const;
    // Returns the extra control point beyond this end of the curve. Returns 0 if there are fewer than three knots.
    Vector3 GetControlPoint(ControlPoint end) const;

    Type SplineType() const { return m_splineType; }
    void SetSplineType(Type type);
    // The distance between neighbouring sample points of the curve.
    float SplineAccuracy() const { return m_splineAccuracy; }
    void SetSplineAccuracy(float accuracy);

    // How the spline is drawn for developers, with the setting "draw-lanes".
    Colour SplineColour() const { return m_splineColour; }
    void SetSplineColour(Colour colour) { m_splineColour = colour; }
    Colour KnotColour() const { return m_knotColour; }
    void SetKnotColour(Colour colour) { m_knotColour = colour; }
    int RenderSegments() const { return m_renderSegments; } // number of lines from one knot to the next
    void SetRenderSegments(int count) { m_renderSegments = count; }

    bool CalculateIsDirty() const;
    void ForceRecacheNextUpdate();
    void Cache();    // measures the spline's length if the knots have changed
    void Finalise(); // measures the spline's length for the last time; later changes of the knots are ignored

    // Listeners that are called when the runner enters this spline, but not when other objects do.
    Listeners<Spline&>& OnTrackStart() { return m_onTrackStart; }
    Listeners<Spline&>& OnTrackEnd() { return m_onTrackEnd; }
    void OnStartTracking() { m_onTrackStart(*this); }
    void OnEndTracking() { m_onTrackEnd(*this); }

    // Adds a knot at this end. Without a position, the knot lies one unit beyond the end.
    SplineKnot& CreateNewKnot(ControlPoint end, std::optional<Vector3> position = {});
    // Inserts a copy of `source` at this index, and moves it halfway between its new neighbours.
    SplineKnot& CreateKnotCopyFrom(const SplineKnot& source, int newIndex);
    SplineKnot& AddKnotBefore(const SplineKnot& knot);
    SplineKnot& AddKnotAfter(const SplineKnot& knot);
    int GetKnotPosition(const SplineKnot& knot) const; // throws if the knot is not in this spline
    void RenameKnots();
    void OnKnotDestruction(const SplineKnot& knot);

protected:
    void OnCreate() override;
    void OnStart() override { Cache(); }
    void OnUpdate() override;
    void OnSpawned() override { ForceRecacheNextUpdate(); }

private:
    bool IsCurve() const { return m_splineType == Type::Curved && KnotCount() > 2; }
    ControlList GetControlPointsFor(int knot) const;
    ControlList GetControlUpsFor(int knot) const;
    int GetRelativePosition(const SplineKnot& knot) const;
    SplineKnot::Measures MeasureSegment(int knot) const;
    LightweightTransform AtEnd() const;
    LightweightTransform WalkLines(float distance) const;
    LightweightTransform WalkCurve(float distance, TrackerContext& context) const;
    LightweightTransform WalkSegment(int knot, float distance) const;
    void DrawDebug() const;

    std::vector<Ref<SplineKnot>> m_knots; // if empty, the knots on the child objects are used
    float m_splineAccuracy = 1;
    Colour m_splineColour{0.5f, 0.5f, 0.5f}, m_knotColour{0.9f, 0.6f, 0.2f};
    int m_renderSegments = 5;

    Type m_splineType = Type::Curved;
    float m_length = 0;
    int m_cachedKnotCount = -1;
    bool m_finalised = false;
    Ref<TrackSegment> m_trackSegment;
    Listeners<Spline&> m_onTrackStart, m_onTrackEnd;

    DESCRIBE(Spline, Component, m_knots, m_splineAccuracy, m_splineColour, m_knotColour, m_renderSegments)
};

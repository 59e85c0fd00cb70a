#include "run/lanes/Spline.h"
#include "core/scene/DebugArrow.h"
#include "run/track/segments/TrackSegment.h"

REGISTER_TYPE(Spline);

namespace {

Setting<bool> drawLanes("draw-lanes", false, "draws the lanes of the track, in development builds");

}

Vector3 Spline::CalculatePoint(const ControlList& controls, float t) {
    const auto& [p0, p1, p2, p3] = controls;
    // Calculate relative to p1. Otherwise, the result would not be precise far from the origin.
    const Vector3 before = p0 - p1, end = p2 - p1, after = p3 - p1;
    const Vector3 squared = 2.0f * before + 4.0f * end - after, cubed = after - before - 3.0f * end;
    return p1 + 0.5f * t * (end - before + t * (squared + t * cubed));
}

Vector3 Spline::CalculateTangent(const ControlList& controls, float t) {
    const auto& [p0, p1, p2, p3] = controls;
    const Vector3 before = p0 - p1, end = p2 - p1, after = p3 - p1;
    const Vector3 squared = 2.0f * before + 4.0f * end - after, cubed = after - before - 3.0f * end;
    return Normalised(0.5f * (end - before + t * (2.0f * squared + 3.0f * t * cubed)));
}

void Spline::OnCreate() {
    if (!m_knots.empty()) return;
    m_knots.reserve(GetObject().ChildCount());
    for (Ref<Object> child = GetObject().FirstChild(); child; child = child->NextSibling())
        if (const Ref<SplineKnot> knot = child->Find<SplineKnot>()) m_knots.push_back(knot);
}

Ref<TrackSegment> Spline::GetTrackSegment() {
    if (m_trackSegment) return m_trackSegment;
    Cache();
    const Ref<Object> lanes = GetObject().Parent();
    if (lanes && lanes->Parent()) m_trackSegment = lanes->Parent()->Find<TrackSegment>();
    return m_trackSegment;
}

std::string Spline::ToString() const {
    const Ref<Object> lanes = GetObject().Parent();
    return lanes && lanes->Parent() ? fmt::format("{} of {}", Name(), lanes->Parent()->Name()) : Name();
}

Vector3 Spline::GetControlPoint(ControlPoint end) const {
    if (KnotCount() < 3) return Vector3(0);
    return end == ControlPoint::Start ? GetControlPointsFor(0).front() : GetControlPointsFor(KnotCount() - 2).back();
}

Spline::ControlList Spline::GetControlPointsFor(int knot) const {
    const Vector3 start = m_knots[knot]->Position(), end = m_knots[knot + 1]->Position();
    return {knot > 0 ? m_knots[knot - 1]->Position() : 2.0f * start - end, start, end,
            knot + 2 < KnotCount() ? m_knots[knot + 2]->Position() : 2.0f * end - start};
}

Spline::ControlList Spline::GetControlUpsFor(int knot) const {
    const auto upOf = [this](int index) { return m_knots[Clamp(index, 0, KnotCount() - 1)]->Up(); };
    return {upOf(knot - 1), upOf(knot), upOf(knot + 1), upOf(knot + 2)};
}

void Spline::SetSplineType(Type type) {
    if (type != m_splineType) ForceRecacheNextUpdate();
    m_splineType = type;
}

void Spline::SetSplineAccuracy(float accuracy) {
    if (accuracy != m_splineAccuracy) ForceRecacheNextUpdate();
    m_splineAccuracy = std::max(accuracy, finestAccuracy);
}

void Spline::ForceRecacheNextUpdate() {
    m_cachedKnotCount = -1;
    SetEnabled(!m_finalised);
}

bool Spline::CalculateIsDirty() const {
    if (m_finalised) return false;
    return KnotCount() != m_cachedKnotCount || std::ranges::any_of(m_knots, [](auto knot) { return knot->IsDirty(); });
}

void Spline::OnUpdate() {
    if (drawLanes()) DrawDebug();
    Cache();
}

void Spline::DrawDebug() const {
    using namespace Quovell::DebugArrow;
    const Colour colour = CalculateIsDirty() ? Colours::red : m_splineColour;
    const int steps = IsCurve() ? std::max(m_renderSegments, 1) : 1;
    for (int i = 0; i < KnotCount(); ++i) {
        const SplineKnot& knot = *m_knots[i];
        const Vector3 position = knot.Position(), above = position + Direction::up * 0.05f;
        DrawDebugLine(position, above, m_knotColour, 5);
        DrawDebugRay(above, knot.Tangent(), m_knotColour);
        DrawDebugRay(above, knot.TowardsNextKnot(), Colours::blue);
        if (i + 1 == KnotCount()) break;
        const ControlList controls = GetControlPointsFor(i);
        for (int step = 0; step < steps; ++step)
            DrawDebugLine(CalculatePoint(controls, float(step) / steps),
                          CalculatePoint(controls, float(step + 1) / steps), colour);
    }
}

void Spline::Cache() {
    if (!CalculateIsDirty()) return SetEnabled(drawLanes());

    m_length = 0;
    for (int i = 0; i + 1 < KnotCount(); ++i) {
        const SplineKnot::Measures measures = MeasureSegment(i);
        m_knots[i]->SetMeasures(measures);
        m_knots[i + 1]->SetMeasures({.towardsNextKnot = measures.towardsNextKnot, .tangent = measures.towardsNextKnot});
        m_length += measures.length;
    }
    for (const Ref<SplineKnot>& knot : m_knots) knot->ClearDirtyFlag();
    m_cachedKnotCount = KnotCount();
}

SplineKnot::Measures Spline::MeasureSegment(int knot) const {
    const ControlList controls = GetControlPointsFor(knot);
    const float chord = Distance(controls[1], controls[2]);
    const Vector3 direction = Normalised(controls[2] - controls[1]);
    if (!IsCurve()) return {chord, chord, direction, direction};

    const float step = m_splineAccuracy / (2 * chord);
    float length = 0;
    Vector3 previous = controls[1];
    for (float t = 0; t < 1;) {
        t = std::min(t + step, 1.0f);
        const Vector3 point = CalculatePoint(controls, t);
        length += Distance(std::exchange(previous, point), point);
    }
    return {length, chord, direction, CalculateTangent(controls, 0)};
}

void Spline::Finalise() {
    Cache();
    m_finalised = true;
    SetEnabled(drawLanes());
    for (const Ref<SplineKnot>& knot : m_knots) knot->GetObject().SetActive(false);
}

LightweightTransform Spline::GetTransform(float distance, TrackerContext* context) const {
    if (m_knots.empty()) return {};
    if (distance == 0) return LightweightTransform(m_knots.front()->GetObject());
    distance = std::max(distance, 0.0f);
    if (!IsCurve()) return WalkLines(distance);

    TrackerContext fromTheStart;
    return WalkCurve(distance, context ? *context : fromTheStart);
}

LightweightTransform Spline::AtEnd() const {
    return {m_knots.back()->Position(), LookRotation(m_knots.back()->Tangent())};
}

LightweightTransform Spline::WalkLines(float distance) const {
    for (int i = 0; i + 1 < KnotCount(); ++i) {
        const SplineKnot &from = *m_knots[i], &to = *m_knots[i + 1];
        if (distance < from.Length()) {
            const float share = distance / from.Length();
            return {Lerp(from.Position(), to.Position(), share),
                    LookRotation(from.TowardsNextKnot(), Lerp(from.Up(), to.Up(), share))};
        }
        distance -= from.Length();
    }
    return AtEnd();
}

LightweightTransform Spline::WalkCurve(float distance, TrackerContext& context) const {
    if (context.IsReset() || context.direction == Direction_1D::Backwards) context = {context.direction, 0, 0};
    for (; context.knot + 1 < KnotCount(); ++context.knot) {
        const float rest = std::max(distance - context.splineDistance, 0.0f), length = m_knots[context.knot]->Length();
        if (rest <= length) return WalkSegment(context.knot, rest);
        context.splineDistance += length;
    }
    return AtEnd();
}

LightweightTransform Spline::WalkSegment(int knot, float distance) const {
    const ControlList controls = GetControlPointsFor(knot);
    const float step = m_splineAccuracy / m_knots[knot]->Length();
    Vector3 from = controls[1];
    for (float fromT = 0; fromT < 1;) {
        const float toT = std::min(fromT + step, 1.0f);
        const Vector3 to = CalculatePoint(controls, toT);
        const float chord = Distance(from, to);
        if (chord > distance) {
            const float share = distance / chord;
            const ControlList ups = GetControlUpsFor(knot);
            const Vector3 forward = Lerp(CalculateTangent(controls, fromT), CalculateTangent(controls, toT), share);
            const Vector3 up = Lerp(CalculatePoint(ups, fromT), CalculatePoint(ups, toT), share);
            return {Lerp(from, to, share), LookRotation(forward, up)};
        }
        distance -= chord;
        from = to;
        fromT = toT;
    }
    // The end of the segment is reached: return the position of the next knot.
    const SplineKnot& next = *m_knots[knot + 1];
    return {controls[2], LookRotation(next.Tangent(), next.Up())};
}

Utils::ClosestPoint Spline::EstimateDistanceAlongSpline(Vector3 position) const {
    Utils::ClosestPoint best{0, largestFloat};
    float start = 0;
    bool previousHolds = false;
    for (int i = 0; i + 1 < KnotCount(); ++i) {
        const SplineKnot &from = *m_knots[i], &to = *m_knots[i + 1];
        const bool holds = i + 2 == KnotCount() || Dot(to.TowardsNextKnot(), position - to.Position()) < 0;
        if (holds && !previousHolds) {
            const Utils::ClosestPoint closest = Utils::CalculateClosestPoint(from.Position(), from.TowardsNextKnot(),
                                                                             from.WorldDistanceToNextKnot(), position);
            if (closest.sqrError < best.sqrError) best = {start + closest.lineDistance, closest.sqrError};
        }
        start += from.Length();
        previousHolds = holds;
    }
    return best;
}

float Spline::CalculateCurvatureAt(float position, float scope) const {
    const Vector3 before = GetTransform(std::max(position - scope, 0.0f)).Location();
    const Vector3 here = GetTransform(position).Location();
    const Vector3 after = GetTransform(std::min(position + scope, m_length)).Location();
    return Angle(Normalised(here - before), Normalised(after - here)) / scope * 2;
}

SplineKnot& Spline::CreateNewKnot(ControlPoint end, std::optional<Vector3> position) {
    if (m_knots.empty()) {
        Object& first = Object::Make("Knot 0", GetObject());
        first.SetPosition(position.value_or(GetObject().Position()));
        m_knots.push_back(first.Add<SplineKnot>());
        ForceRecacheNextUpdate();
        return *m_knots.front();
    }
    Cache();
    const bool atStart = end == ControlPoint::Start;
    const SplineKnot& source = atStart ? *m_knots.front() : *m_knots.back();
    const Vector3 beyond = source.Position() + (atStart ? -source.Tangent() : source.Tangent());
    SplineKnot& knot = CreateKnotCopyFrom(source, atStart ? 0 : KnotCount());
    knot.GetObject().SetPosition(position.value_or(beyond));
    return knot;
}

SplineKnot& Spline::CreateKnotCopyFrom(const SplineKnot& source, int newIndex) {
    Cache();
    SplineKnot& knot = CopyOf(source, Ref(GetObject()));
    if (newIndex > 0) {
        float middle = (*this)[newIndex - 1].Length() / 2;
        for (int i = 0; i < newIndex - 1; ++i) middle += m_knots[i]->Length();
        GetTransform(middle).ApplyTo(knot.GetObject());
    }
    m_knots.insert(m_knots.begin() + newIndex, knot);
    RenameKnots();
    ForceRecacheNextUpdate();
    return knot;
}

SplineKnot& Spline::AddKnotBefore(const SplineKnot& knot) {
    const int index = GetRelativePosition(knot);
    return index == 0 ? CreateNewKnot(ControlPoint::Start) : CreateKnotCopyFrom(knot, index);
}

SplineKnot& Spline::AddKnotAfter(const SplineKnot& knot) {
    const int index = GetRelativePosition(knot) + 1;
    return index == KnotCount() ? CreateNewKnot(ControlPoint::End) : CreateKnotCopyFrom(knot, index);
}

int Spline::GetRelativePosition(const SplineKnot& knot) const {
    if (m_knots.empty()) throw std::invalid_argument("cannot add relative knot to empty spline");
    return GetKnotPosition(knot);
}

int Spline::GetKnotPosition(const SplineKnot& knot) const {
    if (m_knots.empty()) throw std::invalid_argument("No knots to search in " + Name());
    if (const Ref<Spline> owner = knot.GetSpline(); owner && owner.Get() != this)
        throw std::invalid_argument(
            fmt::format("knot {} is part of spline {}, not us, {}", knot.ToText(), owner->ToString(), ToString()));
    for (int i = 0; i < KnotCount(); ++i)
        if (m_knots[i] == knot) return i;
    throw std::invalid_argument("Couldn't find position of knot " + knot.Name());
}

void Spline::RenameKnots() {
    for (int i = 0; i < KnotCount(); ++i) m_knots[i]->GetObject().SetName(fmt::format("Knot {}", i));
}

void Spline::OnKnotDestruction(const SplineKnot& knot) {
    std::erase_if(m_knots, [&](const Ref<SplineKnot>& listed) { return !listed || listed == knot; });
    if (m_finalised) return;
    RenameKnots();
    ForceRecacheNextUpdate();
}

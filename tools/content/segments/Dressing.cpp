#include "content/segments/Dressing.h"
#include "content/segments/Trees.h"
#include "core/splines/curves/BakedKnots.h"
#include "core/splines/ribbon/IRibbon.h"

namespace content {
namespace {

constexpr float knotSpacing = 8;
constexpr float lanesEdge = 1.5f * Piece::laneWidth;
constexpr std::string_view defaultSetup = "scenery_reach";

// Where the props of one `dressing:` entry go. The points (x, y) are positions on the cross-section of the track.
struct Site {
    bool IsStrip() const { return along.size() == 2; }

    // With one point, the props stand on a line along the track. With two points, they stand on the strip between them.
    std::vector<Vector2> along;
    std::optional<Vector2> between; // start and end of the part of the course that has props; empty: all of it
    bool mirror = false;
    DESCRIBE(Site, void, along, between, mirror)
};

// A spline along the course, through one point of the track's cross-section. It is not a scene object, because slow
// recipes must not create any.
class BakedCurve final : public Quovell::SplineRuntimeComponent {
public:
    BakedCurve(const Course& course, Vector2 range, Vector2 point) {
        const int segments = std::max(RoundToInt((range.y - range.x) / knotSpacing), 1);
        const float step = (range.y - range.x) / segments;
        for (int i = 0; i <= segments; ++i) m_knots.push_back(KnotOn(course, range.x + i * step, step, point));
        for (int i = 0; i < segments; ++i)
            m_knots[i].m_length = RecalculateKnotLength(i, m_knots[i].m_tLut, Quovell::KnotSurface::defaultLUTCount);
    }

    Quovell::SplineType GetSplineType() const override { return Quovell::SplineType::Bezier; }
    int KnotCount() const override { return int(m_knots.size()); }
    const Quovell::InertSplineKnot& KnotAt(int index) const override { return m_knots.at(index); }
    const Quovell::MetadataGroups& GetMetadata() const override { return m_metadata; }

private:
    // Makes the knot at a distance along the course. On the outside of a bend the curve is longer than the course, so
    // its handles are longer too.
    static Quovell::InertSplineKnot KnotOn(const Course& course, float distance, float step, Vector2 point) {
        constexpr float nudge = 0.05f;
        const auto positionAt = [&](float along) {
            const Course::Pose pose = course.At(along);
            return pose.position + pose.rotation * Vector3(point, 0);
        };
        const float from = std::max(distance - nudge, 0.0f), to = std::min(distance + nudge, course.Length());
        const Quaternion rotation = course.At(distance).rotation;
        Quovell::InertSplineKnot knot;
        knot.m_transform = {positionAt(distance), rotation};
        knot.m_localControlPointNext =
            Inverse(rotation) * (positionAt(to) - positionAt(from)) / (to - from) * step / 3.0f;
        knot.m_localControlPointPrev = -knot.m_localControlPointNext;
        return knot;
    }

    std::vector<Quovell::InertSplineKnot> m_knots;
    Quovell::MetadataGroups m_metadata;
};

Authored Write(const Quovell::InertSplineKnot& knot) {
    Authored table = Authored::List({}, "m_tLut");
    for (const float entry : knot.m_tLut) table.items.push_back(Field("", entry));
    return Authored::Map({Authored::Map({Numbers("m_location", knot.Position()),
                                         Numbers("m_orientation", ToEuler(knot.m_transform.Orientation()))},
                                        "m_transform"),
                          Numbers("m_localControlPointNext", knot.m_localControlPointNext),
                          Numbers("m_localControlPointPrev", knot.m_localControlPointPrev),
                          Field("m_length", knot.m_length), std::move(table)});
}

Authored Write(const Bounds& box) {
    return Authored::Map({Numbers("centre", box.centre), Numbers("extents", box.extents)}, "m_boundingBox");
}

Authored BakeSpline(const BakedCurve& curve) {
    Authored knots = Authored::List({}, "m_knots");
    for (int i = 0; i < curve.KnotCount(); ++i) knots.items.push_back(Write(curve.KnotAt(i)));
    return ComponentOf("InertSpline",
                       {Field("m_splineType", "Bezier"), Write(curve.RecalculateBounds()), std::move(knots)});
}

Authored BakeRibbon(const BakedCurve& centre, const BakedCurve& right, const BakedCurve& left) {
    Authored knots = Authored::List({}, "m_knots");
    for (int i = 0; i < centre.KnotCount(); ++i)
        knots.items.push_back(Authored::List({Write(centre.KnotAt(i)), Write(right.KnotAt(i)), Write(left.KnotAt(i))}));
    Bounds box = left.RecalculateBounds();
    box.Include(right.RecalculateBounds());
    return ComponentOf("InertRibbon", {Field("m_centerSplineType", "Bezier"), Field("m_sideSplineType", "Bezier"),
                                       Write(box), std::move(knots)});
}

// Makes an object on which props are placed, with the component that places them. The object has a spline for a line of
// props, and a ribbon for a strip.
Authored MakeSurface(const Site& site, const Course& course, const Authored& placement, std::string name,
                     const std::string& path) {
    const auto curve = [&](Vector2 point) {
        return BakedCurve(course, site.between.value_or(Vector2(0, course.Length())), point);
    };
    const std::string kind = site.IsStrip() ? "Ribbon" : "Spline";
    Authored fields = placement;
    FillIn(fields, Authored::Map({Field("setup", std::string(defaultSetup)),
                                  Authored::List({Authored::Text(path)}, site.IsStrip() ? "ribbons" : "splines")}));
    fields.name = fmt::format("ProceduralMesh_PlacementOn{}{}", kind, placement.name == "grid" ? "Grid" : "Random");

    // The ribbon's left edge is always the strip's first point. So the props on both sides of the track have the same
    // distance from the lanes.
    const Vector2 first = site.along.front(), last = site.along.back();
    return Authored::Map(
        {Field("name", std::move(name)),
         Components({site.IsStrip() ? BakeRibbon(curve((first + last) / 2.0f), curve(last), curve(first))
                                    : BakeSpline(curve(first)),
                     ComponentOf("Quovell." + kind,
                                 {Field("m_inert" + kind, path), Field(fmt::format("m_active{}Type", kind), "Inert")}),
                     Authored::Map({std::move(fields)})})});
}

std::string FaultOf(const Site& site, const Authored& entry, float length) {
    if (!entry.Find("grid") == !entry.Find("scatter")) return "dressing is either a `grid` or a `scatter`";
    if (site.along.empty() || site.along.size() > 2)
        return "dressing lies `along` a line [[x, y]] or a strip [[x, y], [x, y]]";
    const auto [least, most] = std::minmax(site.along.front().x, site.along.back().x);
    if (least <= lanesEdge && most >= -lanesEdge)
        return fmt::format("dressing keeps off the lanes: beyond x = {}", lanesEdge);
    if (site.between && !(0 <= site.between->x && site.between->x < site.between->y && site.between->y <= length))
        return "`between` is a part of the course";
    return {};
}

std::optional<Site> LoadSite(Job& job, const Authored& entry, float length) {
    Authored keys = entry;
    std::erase_if(keys.items, [](const Authored& key) { return key.name == "grid" || key.name == "scatter"; });
    Site site;
    job.Load(site, keys);
    const std::string fault = FaultOf(site, entry, length);
    if (!fault.empty()) job.Mistake(entry, fault);
    return fault.empty() ? std::optional(site) : std::nullopt;
}

}

std::vector<Authored> MakeDressing(Job& job, const Piece& piece, std::string_view parent) {
    const Authored* entries = job.Source().Find("dressing");
    if (!entries) return {};
    const Course course(piece.course);
    std::vector<Authored> objects;
    for (const Authored& entry : entries->items) {
        std::optional<Site> site = LoadSite(job, entry, course.Length());
        if (!site) continue;
        const Authored& placement = entry.Find("grid") ? *entry.Find("grid") : *entry.Find("scatter");
        for (int side = 0; side < (site->mirror ? 2 : 1); ++side) {
            const std::string name = fmt::format("Dressing {}", objects.size());
            if (piece.missing != (site->along.front().x < 0 ? Track::Lane::Left : Track::Lane::Right))
                objects.push_back(MakeSurface(*site, course, placement, name, fmt::format("{}/{}", parent, name)));
            for (Vector2& point : site->along) point.x = -point.x;
        }
    }
    return objects;
}

}

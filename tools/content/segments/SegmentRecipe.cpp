// The recipe `segment:` makes a piece of track, and `scenery:` makes what stands beside a piece. The TrackGenerator
// needs +y ahead and -z up at a piece's root, so everything below the root is rotated.
#include "content/segments/Dressing.h"
#include "content/segments/Piece.h"
#include "content/segments/Trees.h"

namespace content {
namespace {

using Lane = Track::Lane;

Quaternion BelowRoot() { return FromEuler(-90, 0, 0); }

Authored Names(std::string name, std::span<const std::string> names) {
    Authored list = Authored::List({}, std::move(name));
    for (const std::string& one : names) list.items.push_back(Authored::Text(one));
    return list;
}

Authored Child(std::string name, std::vector<Authored> keys, std::string layer = "Default") {
    keys.insert(keys.begin(), {Field("name", std::move(name)), Field("layer", std::move(layer))});
    return Authored::Map(std::move(keys));
}

std::vector<Authored> Placed(const Course::Pose& pose, float aside = 0, float turned = 0) {
    const Vector3 position = pose.position + pose.rotation * Direction::right * aside;
    return {Numbers("position", BelowRoot() * position),
            Numbers("rotation", ToEuler(BelowRoot() * pose.rotation * FromEuler(0, turned, 0)))};
}

// Adds a mesh. Returns the field `mesh` with which a component refers to it.
Authored AddMesh(Job& job, const std::string& name, Surface surface) {
    surface.Transform(MakeMatrix({}, BelowRoot(), Vector3(1)));
    job.AddPart(job.Name(), name, "Mesh", ToAuthored(surface.ToMesh()));
    return Field("mesh", job.Name() + "/" + name);
}

Authored AddLook(Job& job, const Piece& piece) {
    return ComponentOf("MeshRenderer", {AddMesh(job, "look", piece.Look(job))});
}

// Makes an invisible wall below the far edge of a gap. After a jump that is too short, the runner hits this wall and
// falls in view of the player. Without the wall, the runner would fly on below the track.
Authored GapWall(const Course::Pose& edge) {
    std::vector<Authored> keys = Placed(edge);
    keys.push_back(
        Components({ComponentOf("BoxCollider", {Numbers("size", {12, 24, 2}), Numbers("centre", {0, -10, 0.5f})})}));
    return Child("GapWall", std::move(keys), "Gap Floor");
}

Authored LaneSpline(const Piece& piece, Lane lane) {
    const Course course(piece.course);
    std::vector<Authored> knots;
    for (int i = 0, steps = piece.KnotSteps(); i <= steps; ++i) {
        std::vector<Authored> keys = Placed(course.At(course.Length() * i / steps), (int(lane) - 1) * Piece::laneWidth);
        keys.push_back(Components({ComponentOf("SplineKnot")}));
        knots.push_back(Child(fmt::format("Knot {}", i), std::move(keys)));
    }
    return Child(std::string(NameOf(lane)),
                 {Components({ComponentOf("Spline")}), Authored::List(std::move(knots), "children")});
}

// Makes the objects that the camera follows. They are turned by 180 degrees, because the camera looks towards their -z.
Authored CameraHints(const CameraPath& path) {
    std::vector<Authored> hints;
    for (const CameraPath::Key& key : path.Keys()) {
        const std::size_t number = hints.size() / 2;
        hints.push_back(Child(fmt::format("cam_zolt_{}", number), Placed(key.gate)));
        hints.push_back(Child(fmt::format("cam_transform_{}", number), Placed(key.camera, 0, 180)));
    }
    return Child("Camera", {Authored::List(std::move(hints), "children")});
}

std::optional<Piece> LoadPiece(Job& job) {
    Authored source = job.Source();
    if (const Authored* use = job.Source().Find("use"))
        FillIn(source, job.ReadYaml(use->text, use).value_or(Authored()));
    std::erase_if(source.items, [](const Authored& item) {
        return item.name == "use" || item.name == "children" || item.name == "dressing";
    });

    Piece piece;
    job.Load(piece, source);
    const float length = Course(piece.course).Length();
    if (!(length > 0) && (job.Source().name == "segment" || !piece.layers.empty() || job.Source().Find("dressing")))
        job.Mistake(source, "a piece needs a course: [{ length: 32 }]");
    if (piece.missing == Lane::Middle) job.Mistake(source, "only the left or the right lane can be missing");
    if (const std::string fault = CameraPath::Fault(piece.camera, length); !fault.empty()) job.Mistake(source, fault);
    return job.Mistakes().empty() ? std::optional(std::move(piece)) : std::nullopt;
}

// Adds the template of a track piece. The TrackGenerator needs +y ahead and -z up at its root. The props and the
// `children` from content go below the child "Upright", where +z is ahead and +y is up.
void AddTemplate(Job& job, const Piece& piece, std::string layer, std::vector<Authored> components,
                 std::vector<Authored> children) {
    std::vector<Authored> upright = MakeDressing(job, piece, "./Upright");
    if (const Authored* added = job.Source().Find("children"))
        upright.insert(upright.end(), added->items.begin(), added->items.end());
    if (!upright.empty())
        children.push_back(Child(
            "Upright", {Numbers("rotation", ToEuler(BelowRoot())), Authored::List(std::move(upright), "children")}));
    // Rotate the root as the TrackGenerator does. So the piece also lies level when it is shown alone.
    job.AddTemplate(
        job.Name(),
        Authored::Map({Field("layer", std::move(layer)), Numbers("rotation", ToEuler(Inverse(BelowRoot()))),
                       Components(std::move(components)), Authored::List(std::move(children), "children")}));
}

void MakeSegment(Job& job) {
    const std::optional<Piece> piece = LoadPiece(job);
    if (!piece) return;
    const Course course(piece->course);

    std::vector<Authored> lanes;
    for (const Lane lane : {Lane::Left, Lane::Middle, Lane::Right}) lanes.push_back(LaneSpline(*piece, lane));
    // The connection points at both ends of the piece must face the approaching runner, so they are turned by 180
    // degrees.
    std::vector children{Child("in_3_1", Placed(course.At(0), 0, 180)),
                         Child("out_3_1", Placed(course.At(course.Length()), 0, 180)),
                         Child("Lanes", {Authored::List(std::move(lanes), "children")})};
    if (piece->afterGap) children.push_back(GapWall(course.At(0)));

    std::vector<Authored> segmentFields;
    if (!piece->camera.empty()) {
        const CameraPath path(piece->camera, piece->course);
        children.push_back(CameraHints(path));
        segmentFields.push_back(Field("m_setPieceStartCameraTransitionKeyFrame", path.HandBackKey()));
    }

    std::vector components{ComponentOf("TrackSegment", std::move(segmentFields))};
    if (!piece->layers.empty()) {
        components.push_back(AddLook(job, *piece));
        components.push_back(ComponentOf("MeshCollider", {AddMesh(job, "floor", piece->Floor())}));
    }
    if (piece->IsSetPiece()) components.push_back(ComponentOf("SetPiece"));
    if (!piece->scenery.empty() || !piece->bossScenery.empty())
        components.push_back(
            ComponentOf("TrackSegmentScenicLayer",
                        {Names("m_optionalScenicNames", piece->scenery), Names("m_bossScenicNames", piece->bossScenery),
                         Field("m_useBossSpecificScenics", !piece->bossScenery.empty())}));
    AddTemplate(job, *piece, "Track Collision", std::move(components), std::move(children));
}

void MakeScenery(Job& job) {
    if (const std::optional<Piece> piece = LoadPiece(job))
        AddTemplate(job, *piece, "Default", {AddLook(job, *piece), ComponentOf("GroundedScenery")}, {});
}

const Recipe segments("segment", &MakeSegment, Recipe::Slow{});
const Recipe sceneries("scenery", &MakeScenery, Recipe::Slow{});

}
}

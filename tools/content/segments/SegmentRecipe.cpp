// Pieces of track and their scenery. They are written in ordinary axes, straight along +z, and bent onto a course.
// The track generator wants +y ahead and -z up on a piece's root, so all that is below the root is turned.
#include "content/meshes/ModelPart.h"

namespace content {
namespace {

ENUMERATION(Lane, Left, Middle, Right)

constexpr float laneWidth = 2;
constexpr float knotSpacing = 2.4f; // on a curve; any wider and the runner's heading jumps at the joins

// A model that is laid again and again along the course.
struct Layer {
    ModelPart model;
    float every = 32;         // the model's own length; it is stretched a little to come out even. 0: once, as it is
    bool atEnds = false;      // once at the start and once at the end instead
    std::optional<Lane> lane; // it is left out where this lane is missing
    DESCRIBE(Layer, void, model, every, atEnds, lane)
};

struct Piece {
    std::vector<Course::Stretch> course;
    std::vector<Layer> layers;
    std::optional<Lane> missing;
    bool afterGap = false;
    std::vector<std::string> scenery; // templates of which the game shows one
    int seed = 0;
    DESCRIBE(Piece, void, course, layers, missing, afterGap, scenery, seed)
};

Quaternion BelowRoot() { return FromEuler(-90, 0, 0); }

Authored Numbers(std::string name, Vector3 vector) {
    const auto number = [](float value) { return Field("", std::abs(value) < 1e-5f ? 0 : value); };
    return Authored::List({number(vector.x), number(vector.y), number(vector.z)}, std::move(name));
}

Authored ComponentOf(std::string className, std::vector<Authored> fields = {}) {
    return Authored::Map({Authored::Map(std::move(fields), std::move(className))});
}

Authored Child(std::string name, std::vector<Authored> keys, std::string layer = "Default") {
    keys.insert(keys.begin(), {Field("name", std::move(name)), Field("layer", std::move(layer))});
    return Authored::Map(std::move(keys));
}

void Reseed(ModelPart& part, int seed) {
    part.seed += seed;
    for (ModelPart& below : part.parts) Reseed(below, seed);
}

Surface LayOut(const Piece& piece, float length, Job& job) {
    Surface all;
    for (const Layer& layer : piece.layers) {
        if (layer.lane && layer.lane == piece.missing) continue;
        const bool tiles = layer.every > 0 && !layer.atEnds;
        const int count = tiles ? std::max(RoundToInt(length / layer.every), 1) : layer.atEnds ? 2 : 1;
        const float step = tiles ? length / count : length;
        for (int i = 0; i < count; ++i) {
            ModelPart model = layer.model;
            Reseed(model, piece.seed * 100 + i);
            Surface surface = model.Build(job.Source(), job);
            surface.Transform(MakeMatrix({0, 0, i * step}, {}, {1, 1, tiles ? step / layer.every : 1}));
            all.Add(surface);
        }
    }
    return all;
}

int KnotSteps(const Piece& piece) {
    const auto bends = [](const Course::Stretch& part) {
        return part.turn || part.loop || part.roll || part.bank || part.rise || part.aside;
    };
    return std::ranges::any_of(piece.course, bends) ? CeilToInt(Course(piece.course).Length() / knotSpacing) : 1;
}

Surface RunningSurface(const Piece& piece, float length) {
    const float edge = 1.5f * laneWidth;
    const std::array<Shapes::ProfilePoint, 2> profile{{{{piece.missing == Lane::Left ? laneWidth - edge : -edge, 0}},
                                                       {{piece.missing == Lane::Right ? edge - laneWidth : edge, 0}}}};
    return Shapes::Sweep(profile, length, KnotSteps(piece));
}

// Answers with the name by which the template refers to it.
std::string AddMesh(Job& job, const std::string& name, Surface surface, const Course& course) {
    surface.Bend(course);
    surface.Transform(MakeMatrix({}, BelowRoot(), Vector3(1)));
    job.AddPart(job.Name(), name, "Mesh", ToAuthored(surface.ToMesh()));
    return job.Name() + "/" + name;
}

std::vector<Authored> Placed(const Course::Pose& pose, float aside = 0, float turned = 0) {
    const Vector3 position = pose.position + pose.rotation * Direction::right * aside;
    return {Numbers("position", BelowRoot() * position),
            Numbers("rotation", ToEuler(BelowRoot() * pose.rotation * FromEuler(0, turned, 0)))};
}

// Stops a runner who falls short, so that he drops in sight and does not sail on below the road.
Authored GapWall(const Course::Pose& edge) {
    const Authored box = ComponentOf("BoxCollider", {Numbers("size", {12, 24, 2}), Numbers("centre", {0, -10, 0.5f})});
    std::vector<Authored> keys = Placed(edge);
    keys.push_back(Authored::List({box}, "components"));
    return Child("GapWall", std::move(keys), "Gap Floor");
}

Authored LaneSpline(const Piece& piece, const Course& course, Lane lane) {
    std::vector<Authored> knots;
    for (int i = 0, steps = KnotSteps(piece); i <= steps; ++i) {
        std::vector<Authored> keys = Placed(course.At(course.Length() * i / steps), (int(lane) - 1) * laneWidth);
        keys.push_back(Authored::List({ComponentOf("SplineKnot")}, "components"));
        knots.push_back(Child(fmt::format("Knot {}", i), std::move(keys)));
    }
    return Child(std::string(NameOf(lane)),
                 {Authored::List({ComponentOf("Spline")}, "components"), Authored::List(std::move(knots), "children")});
}

std::optional<Piece> LoadPiece(Job& job) {
    Piece piece;
    job.Load(piece, job.Source());
    if (!(Course(piece.course).Length() > 0)) job.Mistake(job.Source(), "a piece needs a course: [{ length: 32 }]");
    if (piece.missing == Lane::Middle) job.Mistake(job.Source(), "only the left or the right lane can be missing");
    return job.Mistakes().empty() ? std::optional(std::move(piece)) : std::nullopt;
}

// Its root is turned as the generator turns it, so that it lies level when it is shown alone.
void AddTemplate(Job& job, std::vector<Authored> keys) {
    keys.push_back(Numbers("rotation", ToEuler(Inverse(BelowRoot()))));
    job.AddTemplate(job.Name(), Authored::Map(std::move(keys)));
}

void MakeSegment(Job& job) {
    const std::optional<Piece> piece = LoadPiece(job);
    if (!piece) return;
    const Course course(piece->course);
    const float length = course.Length();

    std::vector components{ComponentOf("TrackSegment")};
    if (!piece->layers.empty()) {
        const std::string look = AddMesh(job, "look", LayOut(*piece, length, job), course);
        const std::string floor = AddMesh(job, "floor", RunningSurface(*piece, length), course);
        components.push_back(ComponentOf("MeshRenderer", {Field("mesh", look)}));
        components.push_back(ComponentOf("MeshCollider", {Field("mesh", floor)}));
    }
    if (const Authored* scenery = job.Source().Find("scenery"))
        components.push_back(ComponentOf("TrackSegmentScenicLayer", {Field("m_optionalScenicNames", *scenery)}));

    std::vector<Authored> lanes;
    for (const Lane lane : {Lane::Left, Lane::Middle, Lane::Right}) lanes.push_back(LaneSpline(*piece, course, lane));
    // Joins face the runner who comes.
    std::vector children{Child("in_3_1", Placed(course.At(0), 0, 180)),
                         Child("out_3_1", Placed(course.At(length), 0, 180)),
                         Child("Lanes", {Authored::List(std::move(lanes), "children")})};
    if (piece->afterGap) children.push_back(GapWall(course.At(0)));
    AddTemplate(job, {Field("layer", "Track Collision"), Authored::List(std::move(components), "components"),
                      Authored::List(std::move(children), "children")});
}

void MakeScenery(Job& job) {
    const std::optional<Piece> piece = LoadPiece(job);
    if (!piece) return;
    const Course course(piece->course);
    const std::string look = AddMesh(job, "look", LayOut(*piece, course.Length(), job), course);
    AddTemplate(job, {Authored::List({ComponentOf("MeshRenderer", {Field("mesh", look)})}, "components")});
}

const Recipe segments("segment", &MakeSegment, Recipe::Slow{});
const Recipe sceneries("scenery", &MakeScenery, Recipe::Slow{});

}
}

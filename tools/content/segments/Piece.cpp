/*
 * Builds the visible mesh and the floor of a track piece. Look joins the optional single model
 * with the layers, whose copies LayOut either bends along the course or stands upright on it.
 * Floor sweeps a flat strip and bends it likewise, in as many steps as KnotSteps asks for.
 */
#include "content/segments/Piece.h"

namespace content {
namespace {

constexpr float knotSpacing = 2.4f; // for curves; with more, the runner's heading would jump between segments
constexpr float steepestOnPiers = 50;

void Reseed(ModelPart& part, int seed) {
    part.seed += seed;
    for (ModelPart& below : part.parts) Reseed(below, seed);
}

void Stand(Surface& surface, const Course::Pose& pose) {
    // Emptying the surface drops this copy, while the others stay.
    if (Angle(pose.rotation * Direction::up, Direction::up) > steepestOnPiers) surface = {};
    const Vector3 heading = ProjectOnPlane(pose.rotation * Direction::forward, Direction::up);
    surface.Transform(MakeMatrix(pose.position, LookRotation(heading), Vector3(1)));
}

Surface LayOut(const Piece::Layer& layer, const Course& course, int seed, Job& job) {
    const Vector2 range = layer.between.value_or(Vector2(0, course.Length()));
    const float length = range.y - range.x;
    const bool tiles = layer.every > 0 && !layer.atEnds;
    // A length of 100 with `every` 32 gives 3 copies, each stretched by 33.3 / 32 to leave no gap.
    // With `atEnds`, the step is the whole length, so the second copy begins at the end.
    const int count = tiles ? std::max(RoundToInt(length / layer.every), 1) : layer.atEnds ? 2 : 1;
    const float step = tiles ? length / count : length;

    Surface all;
    for (int i = 0; i < count; ++i) {
        ModelPart model = layer.model;
        // Copy 3 of seed 2 adds 203, so copies differ but stay the same on each build.
        Reseed(model, seed * 100 + i);
        Surface surface = model.Build(job.Source(), job);
        if (layer.stands) {
            Stand(surface, course.At(range.x + (i + 0.5f) * step));
        } else {
            surface.Transform(MakeMatrix({0, 0, range.x + i * step}, {}, {1, 1, tiles ? step / layer.every : 1}));
            surface.Bend(course);
        }
        all.Add(surface);
    }
    // Comes after bending, which would otherwise turn the normals with the track.
    if (layer.evenlyLit) all.ForEachCorner([](Surface::Corner& corner) { corner.normal = Direction::up; });
    return all;
}

}

Surface Piece::Look(Job& job) const {
    Surface all = model ? model->Build(job.Source(), job) : Surface();
    for (const Layer& layer : layers)
        if (!layer.lane || layer.lane != missing) all.Add(LayOut(layer, Course(course), seed, job));
    return all;
}

Surface Piece::Floor() const {
    const float edge = 1.5f * laneWidth;
    // The floor runs from -3 to 3; without the left lane it starts at -1.
    const float left = missing == Track::Lane::Left ? laneWidth - edge : -edge;
    const float right = missing == Track::Lane::Right ? edge - laneWidth : edge;
    const std::array<Shapes::ProfilePoint, 2> profile{{{{left, 0}}, {{right, 0}}}};
    Surface floor = Shapes::Sweep(profile, Course(course).Length(), KnotSteps());
    floor.Bend(Course(course));
    return floor;
}

int Piece::KnotSteps() const {
    const auto bends = [](const Course::Stretch& part) {
        return part.turn || part.loop || part.roll || part.bank || part.rise || part.aside;
    };
    // One bend anywhere divides the whole course: a length of 32 gets 14 steps.
    return std::ranges::any_of(course, bends) ? CeilToInt(Course(course).Length() / knotSpacing) : 1;
}

}

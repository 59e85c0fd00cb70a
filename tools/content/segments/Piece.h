#pragma once
#include "content/meshes/ModelPart.h"
#include "content/segments/CameraPath.h"
#include "run/track/zones/TrackDatabase.h"

namespace content {

// A segment of track or its scenery, as it is written: in ordinary axes, straight along +z, to be bent onto its course.
// docs/track.md explains the keys.
struct Piece {
    // A model that is laid again and again along the course.
    struct Layer {
        ModelPart model;
        float every = 32;                // the model's own length; it is stretched a little to come out even. 0: once
        bool atEnds = false;             // once at the start and once at the end instead
        bool stands = false;             // plumb and unbent, as a pier; left out where the way is steep
        bool evenlyLit = false;          // as level ground is, also where it is upside down
        std::optional<Vector2> between;  // on this part of the course only
        std::optional<Track::Lane> lane; // it is left out where this lane is missing
        DESCRIBE(Layer, void, model, every, atEnds, stands, evenlyLit, between, lane)
    };

    // All its layers, on the course. What is wrong with them is told at the job's source.
    Surface Look(Job& job) const;
    Surface Floor() const;
    // In how many steps the course is smooth enough to be run on.
    int KnotSteps() const;
    bool IsSetPiece() const { return std::ranges::any_of(serves, &TrackDatabase::IsSetPiece); }

    static constexpr float laneWidth = 2;

    std::vector<Course::Stretch> course;
    std::vector<Layer> layers;
    std::optional<ModelPart> model; // laid once, as it is
    int seed = 0;

    std::vector<TrackDatabase::PieceType> serves;
    std::vector<TrackDatabase::ElevationType> elevations{TrackDatabase::ElevationType::Low};
    std::optional<Track::Lane> missing;
    bool afterGap = false;
    std::vector<std::string> scenery, bossScenery; // templates of which the game shows one
    std::vector<CameraPath::Shot> camera;

    DESCRIBE(Piece, void, course, layers, model, seed, serves, elevations, missing, afterGap, scenery, bossScenery,
             camera)
};

}

#pragma once
#include "content/meshes/ModelPart.h"
#include "content/segments/CameraPath.h"
#include "run/track/zones/TrackDatabase.h"

namespace content {

// A track segment or its scenery, as it is written in content. Layers are modelled straight along z and then bent along
// the course. docs/track.md explains the keys.
struct Piece {
    // A model that is repeated along the course.
    struct Layer {
        ModelPart model;
        float every = 32;       // distance between two copies, stretched a little to fit the course; 0: a single copy
        bool atEnds = false;    // one copy at the start and one at the end
        bool stands = false;    // copies stay vertical, as for piers; steep parts of the track get no copies
        bool evenlyLit = false; // lit like level ground, even where it is upside down
        std::optional<Vector2> between;  // start and end of the part of the course that has copies; empty: all of it
        std::optional<Track::Lane> lane; // if the track piece lacks this lane, the layer is left out
        DESCRIBE(Layer, void, model, every, atEnds, stands, evenlyLit, between, lane)
    };

    // Builds the visible model with all layers, bent along the course. Mistakes are reported at the job's source.
    Surface Look(Job& job) const;
    Surface Floor() const;
    // Returns how many steps the course needs to be smooth enough for the runner.
    int KnotSteps() const;
    bool IsSetPiece() const { return std::ranges::any_of(serves, &TrackDatabase::IsSetPiece); }

    static constexpr float laneWidth = 2;

    std::vector<Course::Stretch> course;
    std::vector<Layer> layers;
    std::optional<ModelPart> model; // a single copy, not bent along the course
    int seed = 0;

    std::vector<TrackDatabase::PieceType> serves;
    std::vector<TrackDatabase::ElevationType> elevations{TrackDatabase::ElevationType::Low};
    std::optional<Track::Lane> missing;
    bool afterGap = false;
    // Names of templates. Beside the segment, the game shows a template from `scenery`, or from `bossScenery` on the
    // track of a boss.
    std::vector<std::string> scenery, bossScenery;
    std::vector<CameraPath::Shot> camera;

    DESCRIBE(Piece, void, course, layers, model, seed, serves, elevations, missing, afterGap, scenery, bossScenery,
             camera)
};

}

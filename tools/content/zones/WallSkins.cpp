/*
 * Builds a mesh and a template for each plain wall from a zone's skins. Each template is like its
 * plain wall, with a renderer that refers to the new mesh.
 */
#include "content/zones/WallSkins.h"
#include "content/segments/Piece.h"

namespace content {
namespace {

ModelPart Across(const WallSkins::Skin& skin, int lanes) {
    // The wall is centred on 0: for three lanes of width w, the copies stand at -w, 0 and w, and
    // the post at 1.5w.
    const float halfWidth = Piece::laneWidth * lanes / 2;
    ModelPart wall;
    wall.parts.push_back({.parts = {skin.lane},
                          .at = {Piece::laneWidth / 2 - halfWidth, 0, 0},
                          .copies = ModelPart::Copies{lanes, {Piece::laneWidth, 0, 0}}});
    if (skin.post) wall.parts.push_back({.parts = {*skin.post}, .at = {halfWidth, 0, 0}, .mirror = true});
    return wall;
}

void MakeWalls(Job& job) {
    WallSkins skins;
    job.Load(skins, job.Source());
    if (!job.Mistakes().empty()) return;

    // The order must match plainWalls, where each kind has two neighbours: i = 5 is
    // `tall_wall_wide`, and 5 / 2 = 2 picks the gate.
    const std::array byKind{&skins.hurdle, &skins.bar, &skins.gate, &skins.block};
    for (std::size_t i = 0; i < WallSkins::plainWalls.size(); ++i) {
        const std::string plain(WallSkins::plainWalls[i]), name = WallSkins::TemplateName(job.Name(), plain);
        const ModelPart model = Across(*byKind[i / 2], plain.ends_with("_wide") ? Track::LaneCount : 1);
        job.AddPart(name, "look", "Mesh", ToAuthored(model.BuildMesh(job.Source(), job)));

        const Authored renderer = Authored::Map({Field("mesh", name + "/look")}, "MeshRenderer");
        job.AddTemplate(
            name, Authored::Map({Field("like", plain), Authored::Map({Authored::Map({renderer}, "./")}, "change")}));
    }
}

const Recipe walls("walls", &MakeWalls, Recipe::Slow{});

}
}

#pragma once
#include "content/meshes/Shapes.h"

namespace content {

// A shape, a group of further parts, or both, as it is written in a mesh recipe. content/README.md explains the keys.
struct ModelPart {
    struct Bone {
        std::string name;
        Vector3 at; // at rest, in the model's space; bones rest unturned
        DESCRIBE(Bone, void, name, at)
    };
    // Each copy is moved, turned and scaled once more than the one before.
    struct Copies {
        int count = 1;
        Vector3 step, turn, scale{1};
        DESCRIBE(Copies, void, count, step, turn, scale)
    };
    // Copies at random places in a box, spread evenly along its z.
    struct Scatter {
        int count = 1;
        Vector3 from, to, turn{0, 180, 0}; // turned by up to that much either way
        Vector2 scale{1};
        DESCRIBE(Scatter, void, count, from, to, turn, scale)
    };

    // With its bones. What is wrong with it is told at `source`.
    MeshData BuildMesh(const Authored& source, Loader& loader) const;
    Surface Build(const Authored& source, Loader& loader) const;
    // Why it makes no sense, whatever the parts below it are; empty if it does.
    std::string_view Fault() const;

    // The shape
    std::optional<Vector3> box, ball, star;
    std::optional<Vector2> cylinder, cone, capsule, torus, quad;
    std::vector<Vector2> lathe, prism;
    std::vector<Vector4> tube;
    std::vector<Shapes::ProfilePoint> sweep;
    std::vector<ModelPart> parts;
    float bevel = 0, depth = 0.2f, length = 1;
    int steps = 1;

    // Its look. What is optional here holds for the parts below too.
    std::optional<Colour> colour;
    std::optional<int> sides, slot;
    std::optional<float> smooth, shade;
    std::optional<bool> glows; // no light changes its colour
    std::optional<Colour> foot;
    std::optional<Colour> stripes, bands; // of every other side of a round shape; of every other step of a lathe
    float mottle = 0, rough = 0;
    int seed = 0;
    std::optional<std::string> bone;
    std::vector<std::string> tubeBones;
    std::vector<Bone> bones; // of the whole model
    int fineness = 1;        // likewise: so many times the sides and steps, for a close look

    // Its place, applied in this order.
    Vector3 scale{1}, turn, at;
    std::optional<Copies> copies;
    std::optional<Scatter> scatter;
    bool mirror = false;
    std::vector<Course::Stretch> bend;

    DESCRIBE(ModelPart, void, box, ball, star, cylinder, cone, capsule, torus, quad, lathe, prism, tube, sweep, parts,
             bevel, depth, length, steps, colour, sides, slot, smooth, shade, glows, foot, stripes, bands, mottle,
             rough, seed, bone, tubeBones, bones, fineness, scale, turn, at, copies, scatter, mirror, bend)
};

// Reads the key `use` too: a file with a part, which becomes one of this part's own.
void LoadAuthored(ModelPart& part, const Authored& data, Loader& loader);

}

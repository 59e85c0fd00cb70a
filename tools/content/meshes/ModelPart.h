#pragma once
#include "content/meshes/Shapes.h"

namespace content {

// One part of a model as it is written in content: a shape, a group of child parts, or both.
// docs/pictures-and-models.md explains the keys.
struct ModelPart {
    struct Bone {
        std::string name;
        Vector3 at; // position at rest, in the model's space; bones have no rotation at rest
        DESCRIBE(Bone, void, name, at)
    };
    // Makes copies of the part. Each copy is moved, turned and scaled once more than the one before.
    struct Copies {
        int count = 1;
        Vector3 step, turn, scale{1};
        DESCRIBE(Copies, void, count, step, turn, scale)
    };
    // Makes copies of the part at random places in the box between `from` and `to`, spread evenly along z.
    struct Scatter {
        int count = 1;
        Vector3 from, to, turn{0, 180, 0}; // `turn` is the largest random rotation, in both directions
        Vector2 scale{1};
        DESCRIBE(Scatter, void, count, from, to, turn, scale)
    };

    // Builds the mesh and its bones. Mistakes are reported at `source`.
    MeshData BuildMesh(const Authored& source, Loader& loader) const;
    Surface Build(const Authored& source, Loader& loader) const;
    // Returns what is wrong with this part, without looking at its child parts. Returns an empty text if nothing is.
    std::string_view Fault() const;

    // The part's shape. At most one of the shapes is set.
    std::optional<Vector3> box, ball, star;
    std::optional<Vector2> cylinder, cone, capsule, torus, quad;
    std::vector<Vector2> lathe, prism;
    std::vector<Vector4> tube;
    std::vector<Shapes::ProfilePoint> sweep;
    std::vector<ModelPart> parts;
    float bevel = 0, depth = 0.2f, length = 1;
    int steps = 1;

    // Appearance of the part. Child parts inherit colour, sides, slot, smooth, shade, glows and bone.
    std::optional<Colour> colour;
    std::optional<int> sides, slot;
    std::optional<float> smooth, shade;
    std::optional<bool> glows; // light doesn't change its colour
    std::optional<Colour> foot;
    // Colours of every second side of a round shape, and of every second step of a lathe.
    std::optional<Colour> stripes, bands;
    float mottle = 0, rough = 0;
    int seed = 0;
    std::optional<std::string> bone;
    std::vector<std::string> tubeBones;
    std::vector<Bone> bones; // of the whole model
    int fineness = 1;        // for the whole model: multiplies `sides` and `steps`, for pictures from close up

    // Placement, applied in this order.
    Vector3 scale{1}, turn, at;
    std::optional<Copies> copies;
    std::optional<Scatter> scatter;
    bool mirror = false;
    std::vector<Course::Stretch> bend;

    DESCRIBE(ModelPart, void, box, ball, star, cylinder, cone, capsule, torus, quad, lathe, prism, tube, sweep, parts,
             bevel, depth, length, steps, colour, sides, slot, smooth, shade, glows, foot, stripes, bands, mottle,
             rough, seed, bone, tubeBones, bones, fineness, scale, turn, at, copies, scatter, mirror, bend)
};

// Reads a part from content. The key `use` adds the part in another file as a child part.
void LoadAuthored(ModelPart& part, const Authored& data, Loader& loader);

}

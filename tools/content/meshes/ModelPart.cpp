/*
 * Builds meshes from trees of parts. LoadAuthored fills a ModelPart, appends the file named by
 * `use` as a further child, and has Fault look for contradictory settings. BuildMesh then lets a
 * Modeller walk the tree: it makes a Surface for each part, colours and places it, adds the
 * children and finally repeats, mirrors or bends the whole. Bones move upwards during loading,
 * because the Modeller looks up names only in the list of the part where building starts.
 */
#include "content/meshes/ModelPart.h"
#include "engine/maths/Random.h"

namespace content {
namespace {

using Corner = Surface::Corner;

// The settings that child parts inherit.
struct Style {
    Colour colour = Colours::white;
    int sides = 10, slot = 0;
    float smooth = 50, shade = 0.25f;
    bool glows = false;
    std::uint8_t bone = 0;
};

class Modeller {
public:
    Modeller(std::span<const ModelPart::Bone> bones, int fineness, const Authored& source, Loader& loader)
        : m_bones(bones), m_fineness(fineness), m_source(source), m_loader(loader) {}

    Surface Build(const ModelPart& part, Style style) {
        // Resolves the part's own settings against the inherited ones. The result is also what the
        // children inherit.
        style = {part.colour.value_or(style.colour),
                 Clamp(part.sides.value_or(style.sides), 3, 128),
                 Clamp(part.slot.value_or(style.slot), 0, 15),
                 part.smooth.value_or(style.smooth),
                 part.shade.value_or(style.shade),
                 part.glows.value_or(style.glows),
                 part.bone ? BoneNamed(*part.bone) : style.bone};
        // The running number gives each part its own randomness, yet the same model always comes
        // out the same. The third part built, with seed 2, gets 2003. A part inserted earlier
        // shifts the numbers of those after it.
        const int seed = part.seed * 1000 + ++m_partsBuilt;

        Surface surface = ShapeOf(part, style);
        if (part.rough > 0) surface.Roughen(part.rough, seed);
        // The order matters from here on. Normals depend on the roughened positions, Paint
        // measures heights before the part is placed, and Shade needs the normals after the part
        // has been turned.
        surface.WorkOutNormals(style.smooth);
        Paint(surface, part, style, seed);
        const Matrix placement = MakeMatrix(part.at, FromEuler(part.turn), part.scale);
        surface.Transform(placement);
        Shade(surface, style.shade);
        // This has to follow Shade, which reads the normals: a zero normal would count as partly
        // facing down and darken the part.
        if (style.glows) surface.ForEachCorner([](Corner& corner) { corner.normal = {}; });
        // Children are built in the space of this part, so its placement is applied to them as
        // well.
        for (const ModelPart& below : part.parts) {
            Surface inner = Build(below, style);
            inner.Transform(placement);
            surface.Add(inner);
        }

        // Each step works on the result of the one before, children included: 3 copies, scattered
        // 5 times and mirrored, give 30. Bending comes last, so that the course runs through the
        // complete arrangement.
        if (part.copies) surface = Repeated(surface, *part.copies);
        if (part.scatter) surface = Scattered(surface, *part.scatter, seed);
        if (part.mirror) surface.Add(Mirrored(surface));
        if (!part.bend.empty()) surface.Bend(Course(part.bend));
        return surface;
    }

private:
    Surface ShapeOf(const ModelPart& part, const Style& style) {
        using namespace Shapes;
        // `fineness` doesn't apply to faceted and rough parts, because it would change their look.
        const int fineness = style.smooth > 0 && part.rough == 0 ? m_fineness : 1;
        // A single step stays single at any fineness, while 4 steps at fineness 2 become 8.
        const int sides = style.sides * fineness, steps = Clamp(part.steps, 1, 1000) * (part.steps > 1 ? fineness : 1);
        if (part.box) return Box(*part.box, part.bevel, steps);
        if (part.ball) return Ball(*part.ball, sides);
        if (part.capsule) return Capsule(part.capsule->x, part.capsule->y, sides);
        if (part.torus) return Torus(part.torus->x, part.torus->y, sides);
        if (part.quad) return Quad(*part.quad);
        if (part.star)
            return Prism(StarOutline(Clamp(int(part.star->x), 2, 64), part.star->y, part.star->z), part.depth,
                         part.bevel);
        // The outline runs from the centre of the base over the rim to the tip. It starts and ends
        // on the axis, which closes the shape.
        if (part.cone) return Lathe(std::array<Vector2, 3>{{{}, {part.cone->x, 0}, {0, part.cone->y}}}, sides);
        if (part.cylinder) {
            // The bevel cuts both rims. Radius 1, height 2 and bevel 0.1 give the outline (0, 0),
            // (0.9, 0), (1, 0.1), (1, 1.9), (0.9, 2), (0, 2).
            const float r = part.cylinder->x, h = part.cylinder->y, b = part.bevel;
            return Lathe(std::array<Vector2, 6>{{{}, {r - b, 0}, {r, b}, {r, h - b}, {r - b, h}, {0, h}}}, sides);
        }
        if (part.lathe.size() >= 2) return Lathe(part.lathe, sides);
        if (part.prism.size() >= 3) return Prism(part.prism, part.depth, part.bevel);
        if (part.sweep.size() >= 2) return Sweep(part.sweep, part.length, steps);
        if (part.tube.size() >= 2) return Tube(part.tube, TubeBones(part, style), sides, steps);
        // A part that merely groups others also gets here and returns an empty surface, to which
        // Build adds the children.
        if (part.parts.empty()) m_loader.Mistake(m_source, "a part has neither a shape with enough points nor parts");
        return {};
    }

    static Colour ColourOf(const Surface::Triangle& triangle, const ModelPart& part, const Style& style) {
        // The middle of the triangle decides, so a triangle has one colour and the borders stay
        // sharp.
        const Vector2 uv = (triangle.corners[0].uv + triangle.corners[1].uv + triangle.corners[2].uv) / 3.0f;
        // Uses the sides before fineness multiplies them, so a finer mesh keeps the same stripes.
        // With 10 sides, a middle at u = 0.37 lies in stripe 3, which is odd and takes the second
        // colour.
        if (part.stripes && int(uv.x * style.sides) % 2) return *part.stripes;
        // A lathe of 5 points has 4 bands, one for each section of its outline.
        if (part.bands && int(uv.y * (std::ssize(part.lathe) - 1)) % 2) return *part.bands;
        return style.colour;
    }

    static void Paint(Surface& surface, const ModelPart& part, const Style& style, int seed) {
        RandomGenerator chance(seed);
        const Bounds bounds = surface.GetBounds();
        for (Surface::Triangle& triangle : surface.triangles) {
            // One draw for each triangle: a mottle of 0.1 varies its brightness between 0.9 and
            // 1.1.
            const float lightness = 1 + chance.NextFloat(-part.mottle, part.mottle);
            const Colour top = ColourOf(triangle, part, style);
            triangle.slot = style.slot;
            for (Corner& corner : triangle.corners) {
                const float height = InverseLerp(bounds.Min().y, bounds.Max().y, corner.position.y);
                // The foot colour is full at the lowest corner and fades to the normal colour at
                // the highest.
                const Colour paint = part.foot ? Lerp(*part.foot, top, height) : top;
                corner.colour = corner.colour * paint * Colour(lightness, lightness, lightness);
                // The corners of a tube already carry the bones that TubeBones chose for its
                // points.
                if (part.tube.empty()) corner.bone = style.bone;
            }
        }
    }

    // Darkens what faces the ground, because it gets little light from the sky. The colour becomes cooler, never grey.
    static void Shade(Surface& surface, float strength) {
        constexpr Colour shadow(0.25f, 0.2f, 0.5f);
        surface.ForEachCorner([=](Corner& corner) {
            // Darkening begins where the normal's y falls below 0.6 and is strongest at -1. There,
            // a strength of 0.25 multiplies white to (0.8125, 0.8, 0.875).
            corner.colour =
                corner.colour * Lerp(Colours::white, shadow, strength * InverseLerp(0.6f, -1, corner.normal.y));
        });
    }

    static Surface Repeated(Surface copy, const ModelPart::Copies& copies) {
        Surface all;
        for (int i = 0; i < copies.count; ++i) {
            all.Add(copy);
            // The transformation builds up from copy to copy, and the first stays in place: a step
            // of 2 in x gives 0, 2, 4. A scale or turn also acts on the distance already covered.
            copy.Transform(MakeMatrix(copies.step, FromEuler(copies.turn), copies.scale));
        }
        return all;
    }

    static Surface Scattered(const Surface& one, const ModelPart::Scatter& scatter, int seed) {
        RandomGenerator chance(seed);
        const auto shares = [&] {
            // Braces evaluate their elements from left to right, so the draws have a fixed order.
            // Changing the order or number of draws would rearrange existing models.
            return Vector3{chance.NextFloat(0, 1), chance.NextFloat(0, 1), chance.NextFloat(0, 1)};
        };
        Surface all;
        for (int i = 0; i < scatter.count; ++i) {
            Vector3 place = shares();
            // Divides z into equal slices with one copy in each, which avoids gaps and clusters
            // along it. Of 4 copies, the second lies between 0.25 and 0.5.
            place.z = (i + place.z) / scatter.count;
            const Vector3 turn = (shares() * 2.0f - 1.0f) * scatter.turn;
            // One number fills all three axes, so copies change in size but not in proportion.
            const Vector3 scale(chance.NextFloat(scatter.scale.x, scatter.scale.y));
            Surface copy = one;
            copy.Transform(MakeMatrix(glm::mix(scatter.from, scatter.to, place), FromEuler(turn), scale));
            all.Add(copy);
        }
        return all;
    }

    // Mirrors the surface in x. Corners on a bone such as "ArmLeft" move to the bone "ArmRight".
    Surface Mirrored(Surface surface) const {
        // A bone keeps its number if its name doesn't end in "Left" or if the skeleton has no
        // matching "Right".
        const auto twinOf = [this](std::uint8_t bone) {
            constexpr std::string_view left = "Left";
            if (bone >= m_bones.size() || !m_bones[bone].name.ends_with(left)) return bone;
            const std::string& name = m_bones[bone].name;
            return FindBone(name.substr(0, name.size() - left.size()) + "Right").value_or(bone);
        };
        surface.Transform(MakeMatrix({}, {}, {-1, 1, 1}));
        surface.ForEachCorner([&](Corner& corner) {
            corner.bone = twinOf(corner.bone);
            corner.nextBone = twinOf(corner.nextBone);
        });
        return surface;
    }

    // Returns one bone for each point of the tube. Without tubeBones, or after a wrong count has
    // been reported, all points follow the bone of the style.
    std::vector<std::uint8_t> TubeBones(const ModelPart& part, const Style& style) {
        std::vector<std::uint8_t> bones(part.tube.size(), style.bone);
        if (part.tubeBones.size() == bones.size())
            std::ranges::transform(part.tubeBones, bones.begin(),
                                   [this](const std::string& name) { return BoneNamed(name); });
        else if (!part.tubeBones.empty())
            m_loader.Mistake(m_source, "tubeBones names one bone for each point of the tube");
        return bones;
    }

    std::optional<std::uint8_t> FindBone(std::string_view name) const {
        const auto found = std::ranges::find(m_bones, name, &ModelPart::Bone::name);
        return found == m_bones.end() ? std::nullopt : std::optional<std::uint8_t>(found - m_bones.begin());
    }

    // After an unknown name, building goes on with bone 0, so that further mistakes in the model
    // can still be found.
    std::uint8_t BoneNamed(std::string_view name) {
        if (const std::optional<std::uint8_t> bone = FindBone(name)) return *bone;
        std::vector<std::string_view> known;
        for (const ModelPart::Bone& bone : m_bones) known.push_back(bone.name);
        m_loader.Unknown(m_source, "bone", name, known);
        return 0;
    }

    std::span<const ModelPart::Bone> m_bones;
    int m_fineness;
    const Authored& m_source;
    Loader& m_loader;
    int m_partsBuilt = 0;
};

// Compares each pair of edges that don't follow one another. Two edges cross if the ends of each
// lie on different sides of the other, which makes both products negative. The outline (0, 0), (1,
// 1), (1, 0), (0, 1) crosses in its first and third edges.
bool CrossesItself(std::span<const Vector2> outline) {
    const auto side = [](Vector2 a, Vector2 b, Vector2 point) {
        return (b.x - a.x) * (point.y - a.y) - (b.y - a.y) * (point.x - a.x);
    };
    // Slightly below 0, so that rounding and edges that merely touch don't count. The last and the
    // first edge share a point, for example, and give a product of 0.
    constexpr float touching = -1e-9f;
    for (std::size_t i = 0; i < outline.size(); ++i) {
        for (std::size_t k = i + 2; k < outline.size(); ++k) {
            // `i + 1` needs no wrapping, because k is at least i + 2 and still inside the outline.
            // Only the last edge returns to the start.
            const Vector2 a = outline[i], b = outline[i + 1], c = outline[k], d = outline[(k + 1) % outline.size()];
            if (side(a, b, c) * side(a, b, d) < touching && side(c, d, a) * side(c, d, b) < touching) return true;
        }
    }
    return false;
}

// Takes the bones of a child part if the part has none. So several models can share a skeleton: they `use` the file
// that contains it.
void TakeBonesFromBelow(ModelPart& part) {
    // The first child with bones wins, since the list is no longer empty after that.
    for (const ModelPart& below : part.parts)
        if (part.bones.empty()) part.bones = below.bones;
}

void LoadPart(ModelPart& part, const Authored& data, Loader& loader) {
    const std::size_t mistakes = loader.Mistakes().size();
    loader.LoadPlainly(part, data);
    TakeBonesFromBelow(part);
    // Fault is only asked if this part loaded without new mistakes; otherwise it would judge
    // incomplete values.
    if (loader.Mistakes().size() == mistakes && !part.Fault().empty()) loader.Mistake(data, part.Fault());
}

void MakeMesh(Job& job) {
    ModelPart model;
    job.Load(model, job.Source());
    if (job.Mistakes().empty()) job.AddAsset(job.Name(), "Mesh", ToAuthored(model.BuildMesh(job.Source(), job)));
}

const Recipe meshes("mesh", &MakeMesh, Recipe::Slow{});

}

Surface ModelPart::Build(const Authored& source, Loader& loader) const {
    return Modeller(bones, fineness, source, loader).Build(*this, {});
}

// Returns the first fault found, or an empty text if there is none. The texts are literals, so the
// view stays valid.
std::string_view ModelPart::Fault() const {
    const std::initializer_list<bool> shapes{!!box,          !!ball,         !!star,        !!cylinder,
                                             !!cone,         !!capsule,      !!torus,       !!quad,
                                             !lathe.empty(), !prism.empty(), !tube.empty(), !sweep.empty()};
    if (std::ranges::count(shapes, true) > 1) return "a part has one shape; put further ones into its parts";
    if ((copies && copies->count < 0) || (scatter && scatter->count < 0)) return "a count cannot be below 0";
    if (CrossesItself(prism)) return "the outline of this prism crosses itself";

    // Multiplying by 0 gives a zero vector of the same type, so one lambda serves sizes of two and
    // three dimensions. A single size of 0 or less is enough to fail.
    const auto isFlat = [](const auto& sizes) { return sizes && glm::any(glm::lessThanEqual(*sizes, *sizes * 0.0f)); };
    // Here one point with a radius above 0 is enough, because an outline may well touch the axis
    // at its ends. An empty list passes: that shape isn't used.
    const auto hasNoGirth = [](const auto& points, auto radius) {
        return !points.empty() && std::ranges::none_of(points, [&](const auto& point) { return point.*radius > 0; });
    };
    if (isFlat(box) || isFlat(ball) || isFlat(star) || isFlat(cylinder) || isFlat(cone) || isFlat(capsule) ||
        isFlat(torus) || isFlat(quad) || hasNoGirth(lathe, &Vector2::x) || hasNoGirth(tube, &Vector4::w))
        return "the sizes and radii of a shape are above 0";
    return {};
}

MeshData ModelPart::BuildMesh(const Authored& source, Loader& loader) const {
    std::vector<MeshData::Bone> skeleton;
    // The matrix leads from model space to the space of the bone at rest: for a bone at height 2,
    // a point at height 2.5 gets 0.5.
    for (const Bone& rest : bones) skeleton.push_back({rest.name, MakeMatrix(-rest.at, {}, Vector3(1))});
    return Build(source, loader).ToMesh(std::move(skeleton));
}

void LoadAuthored(ModelPart& part, const Authored& data, Loader& loader) {
    const Authored* use = data.Find("use");
    auto* job = dynamic_cast<Job*>(&loader);
    // Reading another file takes a Job, so with any other loader the part is loaded from its own
    // data alone.
    if (!use || !job) return LoadPart(part, data, loader);

    Authored own = data;
    std::erase_if(own.items, [](const Authored& item) { return item.name == "use"; });
    LoadPart(part, own, loader);

    constexpr int deepest = 16;
    // Counts how deep the used files are nested across the recursive calls. It is separate for
    // each thread, so meshes made at the same time don't add to each other's depth.
    thread_local int depth = 0;
    if (depth == deepest) return loader.Mistake(*use, "the files use each other in a circle");
    ++depth;
    if (std::optional<Authored> used = job->ReadYaml(use->text, use)) {
        std::erase_if(used->items,
                      // Keys such as `_leaf` only hold YAML anchors.
                      [](const Authored& item) { return item.name.starts_with('_'); });
        loader.Load(part.parts.emplace_back(), *used);
        // LoadPart looked for bones before this child existed, so the search is repeated. Bones
        // that were already found stay.
        TakeBonesFromBelow(part);
    }
    --depth;
}

}

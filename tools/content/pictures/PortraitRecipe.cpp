// The recipe `portrait:` draws a model as a sprite: posed, lit as in the game, without perspective, and with an
// outline.
#include "content/Recipe.h"
#include "content/meshes/ModelPart.h"
#include "engine/graphics/assets/ShaderValues.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/maths/Maths.h"

namespace content {
namespace {

constexpr int samples = 3; // each pixel is the mean of 3 x 3 samples

struct PortraitSource {
    // Turns all `bones` around the rest position of the first bone. In a pose, first turn the hand, then the arm.
    struct Turn {
        std::vector<std::string> bones;
        Vector3 turn;
        DESCRIBE(Turn, void, bones, turn)
    };

    ModelPart model;
    std::vector<Turn> pose;
    // Direction of the view in degrees. x: 0 is level, 90 is from above. y: 180 is from the front.
    Vector2 view{10, 200};
    // In units of the sprite; resolution is the number of pixels per unit. A size of 256 x 256
    // with resolution 2 gives a texture of 512 x 512, while the sprite's size stays 256 x 256. The
    // outline and margin use the same units.
    Vector2 size{256, 256};
    Vector2 heights{0, 0}; // shows the model from height x up to height y; {0, 0} shows the whole model
    float resolution = 1;
    float outline = 7, margin = 4;
    Colour outlineColour{0.133f, 0.102f, 0.322f};

    DESCRIBE(PortraitSource, void, model, pose, view, size, heights, resolution, outline, margin, outlineColour)
};

// Collects one matrix for each bone from the steps of the pose, then moves each corner by the mix
// of its two bones. An unknown bone is reported and leaves the whole surface unposed.
void Pose(Surface& surface, const PortraitSource& source, Job& job) {
    const std::vector<ModelPart::Bone>& bones = source.model.bones;
    std::vector<Matrix> poses(bones.size(), Matrix(1));
    for (const PortraitSource::Turn& step : source.pose) {
        std::optional<Matrix> turn;
        for (const std::string& name : step.bones) {
            const auto bone = std::ranges::find(bones, name, &ModelPart::Bone::name);
            if (bone == bones.end()) return job.Mistake(job.Source(), fmt::format("there is no bone \"{}\"", name));
            const Quaternion rotation = FromEuler(step.turn);
            // Moves a point p to at + rotation * (p - at), so the position of the first bone stays
            // fixed. The other bones of the step reuse this matrix and swing around the same
            // point.
            if (!turn) turn = MakeMatrix(bone->at - rotation * bone->at, rotation, Vector3(1));
            // A later step is multiplied from the left and so acts after the earlier ones. Pivots
            // are rest positions: if the arm turned first, the hand would have left its own pivot.
            poses[bone - bones.begin()] = *turn * poses[bone - bones.begin()];
        }
    }
    if (source.pose.empty()) return;
    surface.ForEachCorner([&](Surface::Corner& corner) {
        const Matrix pose = poses[corner.bone] * (1 - corner.blend) + poses[corner.nextBone] * corner.blend;
        corner.position = TransformPoint(pose, corner.position);
        corner.normal = TransformVector(pose, corner.normal);
    });
}

// Draws triangles with a depth buffer. Rows go from bottom to top, and the viewer looks along +z.
class Sheet {
public:
    explicit Sheet(glm::ivec2 size)
        : m_size(size), m_colours(std::size_t(size.x) * size.y), m_depths(m_colours.size(), infinity) {}

    // Visits the samples in the box around the triangle, clipped to the sheet, and keeps the
    // nearest surface for each. The depths also tell Outline later which samples the model covers.
    void Draw(const Surface::Triangle& triangle) {
        const auto& [a, b, c] = triangle.corners;
        const float area = Side(a.position, b.position, c.position);
        // A triangle seen edge-on has area 0 and ends here too, so the division by the area below
        // is never by 0. Corners (0, 0), (0, 10), (10, 0) give -100 and are drawn.
        if (area >= 0) return; // the triangle faces away from the viewer
        const glm::ivec2 from = glm::max(glm::ivec2(glm::min(glm::min(a.position, b.position), c.position)), 0);
        const glm::ivec2 to = glm::min(glm::ivec2(glm::max(glm::max(a.position, b.position), c.position)), m_size - 1);
        for (int y = from.y; y <= to.y; ++y)
            for (int x = from.x; x <= to.x; ++x) {
                const Vector2 point(x + 0.5f, y + 0.5f);
                // The weights of a, b and c, which add up to 1. In the triangle (0, 0), (0, 10),
                // (10, 0) the point (2.5, 2.5) gets -50, -25 and -25, divided by -100: 0.5, 0.25
                // and 0.25. Outside the triangle at least one weight is negative.
                const Vector3 shares = Vector3(Side(b.position, c.position, point), Side(c.position, a.position, point),
                                               Side(a.position, b.position, point)) /
                                       area;
                const auto mix = [&](auto atA, auto atB, auto atC) {
                    return atA * shares.x + atB * shares.y + atC * shares.z;
                };
                const float depth = mix(a.position.z, b.position.z, c.position.z);
                // A share of 0 is on an edge and counts as inside, so that triangles with a common
                // edge leave no crack. At equal depth the one drawn first stays.
                if (std::min({shares.x, shares.y, shares.z}) < 0 || depth >= m_depths[Index(x, y)]) continue;
                m_depths[Index(x, y)] = depth;
                m_colours[Index(x, y)] = Lit(mix(ToVector(a.colour), ToVector(b.colour), ToVector(c.colour)),
                                             Normalised(mix(a.normal, b.normal, c.normal)));
            }
    }

    // Draws the outline around the model. Transparent samples get its colour too, so that filtering shows no fringes.
    void Outline(float width, Colour colour) {
        // Needs the final depths, so all triangles must be drawn before. Covered samples have
        // distance 0 and keep their colour.
        const std::vector<float> distances = DistancesToModel();
        for (std::size_t i = 0; i < m_colours.size(); ++i)
            if (distances[i] > 0) m_colours[i] = Vector4(Vector3(ToVector(colour)), distances[i] <= width ? 1 : 0);
    }

    Picture Shrunk() const {
        Picture picture = Picture::Filled(m_size.x / samples, m_size.y / samples);
        for (int y = 0; y < picture.height; ++y)
            for (int x = 0; x < picture.width; ++x) {
                // The colour is averaged without regard to alpha, so Outline has to run first:
                // samples that were never drawn start at zero and would darken the edges.
                Vector4 sum(0);
                for (int i = 0; i < samples * samples; ++i)
                    sum += m_colours[Index(x * samples + i % samples, y * samples + i / samples)];
                const glm::u8vec4 mean(glm::round(sum * (255.0f / (samples * samples))));
                picture.At(x, y) = {mean.x, mean.y, mean.z, mean.w};
            }
        return picture;
    }

private:
    std::size_t Index(int x, int y) const { return std::size_t(y) * m_size.x + x; }
    // Twice the signed area of the triangle of the three points. It is negative if the point is on
    // the right when going from the first to the second.
    static float Side(Vector2 from, Vector2 to, Vector2 point) {
        return (to.x - from.x) * (point.y - from.y) - (to.y - from.y) * (point.x - from.x);
    }

    // Lights a point with a warm sun from over the viewer's left shoulder, violet shadows and a bright rim.
    static Vector4 Lit(Vector3 colour, Vector3 normal) {
        const Vector3 ambient(0.72f, 0.68f, 0.86f), sun(0.42f, 0.43f, 0.26f);
        const float facing = std::max(Dot(normal, Normalised(Vector3(-0.45f, 0.6f, -0.66f))), 0.0f);
        // The rim is 0 where the surface faces the viewer and 0.16 where it is seen edge-on. At
        // normal.z = -0.5 it is 0.16 * 0.125 = 0.02.
        const float rim = 0.16f * std::pow(1 - std::abs(normal.z), 3.0f);
        return {glm::min(colour * (ambient + sun * facing) + rim, 1.0f), 1};
    }

    // Returns how far each sample is from the nearest one that the model covers (Danielsson's distance transform).
    std::vector<float> DistancesToModel() const {
        std::vector<float> distances(m_depths.size(), infinity);
        std::vector<Vector2> nearest(m_depths.size());
        // Takes over a neighbour's nearest covered sample if that is closer than the one known so
        // far. The argument back points to the side that the current pass has already visited.
        const auto visit = [&](int x, int y, int back) {
            const std::size_t here = Index(x, y);
            if (m_depths[here] < infinity) {
                nearest[here] = Vector2(x, y);
                distances[here] = 0;
                return;
            }
            for (const glm::ivec2& step : {glm::ivec2(back, 0), {-1, back}, {0, back}, {1, back}}) {
                // At the border this can give the sample itself, which the next test skips because
                // it brings nothing nearer.
                const glm::ivec2 other = glm::clamp(glm::ivec2(x, y) + step, glm::ivec2(0), m_size - 1);
                const std::size_t there = Index(other.x, other.y);
                if (distances[there] == infinity || Distance(nearest[there], Vector2(x, y)) >= distances[here])
                    continue;
                nearest[here] = nearest[there];
                distances[here] = Distance(nearest[here], Vector2(x, y));
            }
        };
        // This pass carries distances up and to the right, the second one down and to the left.
        // With only (5, 5) covered, (5, 8) gets 3 here, but (5, 2) stays infinite until the second
        // pass.
        for (int y = 0; y < m_size.y; ++y)
            for (int x = 0; x < m_size.x; ++x) visit(x, y, -1);
        for (int y = m_size.y - 1; y >= 0; --y)
            for (int x = m_size.x - 1; x >= 0; --x) visit(x, y, 1);
        return distances;
    }

    glm::ivec2 m_size;
    std::vector<Vector4> m_colours;
    std::vector<float> m_depths;
};

Picture Render(Surface surface, const PortraitSource& source) {
    // Rounding comes before the multiplication, so that each side is a multiple of samples and
    // Shrunk leaves nothing over.
    const glm::ivec2 size = glm::ivec2(glm::round(source.size * source.resolution)) * samples;
    const float samplesPerUnit = source.resolution * samples;
    // Turns the model instead of the viewer, since Sheet looks along +z. The bounds must be taken
    // after this.
    surface.Transform(MakeMatrix({}, Inverse(FromEuler(source.view.x, source.view.y, 0)), Vector3(1)));
    const Bounds bounds = surface.GetBounds();
    // The room on each side of the centre, less outline and margin, divided by half the model's
    // extent. A size of 256 at resolution 1 leaves 384 - 33 = 351 samples. The smaller scale is
    // used, so that the model fits both ways.
    const Vector2 fits =
        (Vector2(size) / 2.0f - (source.outline + source.margin) * samplesPerUnit) / Vector2(bounds.extents);
    float scale = std::min(fits.x, fits.y);
    Vector3 centre = bounds.centre;
    if (const float shown = source.heights.y - source.heights.x; shown > 0) {
        // Outline and margin are not set aside here. Heights from 1 to 2 on 768 samples give a
        // scale of 768 and a centre of 1.5, so height 1 lands at 0 and height 2 at 768. Sheet
        // clips the rest.
        scale = size.y / shown;
        centre = {0, source.heights.x + shown / 2, centre.z};
    }
    surface.ForEachCorner([&](Surface::Corner& corner) {
        corner.position = (corner.position - centre) * scale + Vector3(Vector2(size) / 2.0f, 0);
    });

    Sheet sheet(size);
    for (const Surface::Triangle& triangle : surface.triangles) sheet.Draw(triangle);
    sheet.Outline(source.outline * samplesPerUnit, source.outlineColour);
    return sheet.Shrunk();
}

Authored Numbers(std::string name, std::initializer_list<float> numbers) {
    std::vector<Authored> items;
    for (const float number : numbers) items.push_back(Field("", number));
    return Authored::List(std::move(items), std::move(name));
}

void MakePortrait(Job& job) {
    PortraitSource source;
    job.Load(source, job.Source());
    if (!job.Mistakes().empty()) return;
    const Vector2 pixels = source.size * source.resolution;
    // Checked before the model is built. It also bounds the sheet, which has at most 2048 * 3 =
    // 6144 samples a side.
    if (std::min(pixels.x, pixels.y) < 8 || std::max(pixels.x, pixels.y) > 2048)
        return job.Mistake(job.Source(), "a side of a portrait has from 8 to 2048 pixels");
    Surface surface = source.model.Build(job.Source(), job);
    if (surface.triangles.empty()) return job.Mistake(job.Source(), "a portrait needs a model");
    Pose(surface, source, job);

    const Texture::Sampling sampling{.repeats = false, .smallerCopies = 2};
    job.AddPart(job.Name(), job.Name(), "Texture", Texture::ToAuthored(Render(std::move(surface), source), sampling));
    // The size is given without the resolution, so a finer texture doesn't make the sprite larger.
    job.AddAsset(job.Name(), "Sprite",
                 Authored::Map({Field("texture", job.Name() + "/" + job.Name()), Numbers("area", {0, 0, 1, 1}),
                                Numbers("size", {source.size.x, source.size.y})}));
}

const Recipe portraits("portrait", &MakePortrait, Recipe::Slow{});

}
}

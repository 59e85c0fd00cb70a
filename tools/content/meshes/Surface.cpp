/*
 * Collects separate triangles, changes them in place and finally joins them into an indexed mesh.
 * Everything works on the one list `triangles`. Corners don't know their neighbours, so the code
 * finds corners that belong together by their rounded position. Roughen moves corners without
 * updating normals, so WorkOutNormals has to come after it, while Transform and Bend turn existing
 * normals along.
 */
#include "content/meshes/Surface.h"
#include "engine/maths/Random.h"
#include <map>

namespace content {
namespace {

// A rounded position. Corners with the same Spot are treated as one point.
using Spot = std::array<int, 3>;
// The grid is 1/2000 of a unit wide, which hides small rounding errors. Details finer than that
// merge.
Spot SpotOf(Vector3 point) {
    return {RoundToInt(point.x * 2000), RoundToInt(point.y * 2000), RoundToInt(point.z * 2000)};
}

}

Vector3 Surface::Triangle::AreaNormal() const {
    return Cross(corners[1].position - corners[0].position, corners[2].position - corners[0].position);
}

void Surface::AddTriangle(const Corner& a, const Corner& b, const Corner& c) {
    // Shapes rely on this check: the poles of a ball and the seam of a lathe produce flat
    // triangles. The limit applies to twice the area.
    if (const Triangle triangle{{a, b, c}}; Length(triangle.AreaNormal()) > 1e-7f) triangles.push_back(triangle);
}

void Surface::AddQuad(const Corner& first, const Corner& across, const Corner& along, const Corner& last) {
    // Both triangles run clockwise as seen from the visible side, so that AreaNormal points
    // towards the viewer.
    AddTriangle(first, along, across);
    AddTriangle(across, along, last);
}

// All rings need the same number of corners, as corner i is joined to corner i of the next ring.
// The last corner is joined to the first.
void Surface::AddSkin(const std::vector<Ring>& rings) {
    for (std::size_t row = 0; row + 1 < rings.size(); ++row) {
        const Ring &lower = rings[row], &upper = rings[row + 1];
        for (std::size_t i = 0; i < lower.size(); ++i) {
            const std::size_t next = (i + 1) % lower.size();
            AddQuad(lower[i], lower[next], upper[i], upper[next]);
        }
    }
}

void Surface::Add(const Surface& other) {
    triangles.insert(triangles.end(), other.triangles.begin(), other.triangles.end());
}

void Surface::WorkOutNormals(float smoothDegrees) {
    // The normals keep their area as length, so large faces count more in the sum.
    std::map<Spot, std::vector<Vector3>> facesAt;
    for (const Triangle& triangle : triangles)
        for (const Corner& corner : triangle.corners) facesAt[SpotOf(corner.position)].push_back(triangle.AreaNormal());

    const auto direction = [](Vector3 area) { return area / std::max(Length(area), 1e-20f); };
    // With 0 degrees the limit would be 1, and rounding could exclude even the triangle's own
    // face. At 40 degrees it is about 0.77, so the edges of a cube, with a product of 0, stay
    // sharp.
    const float leastCosine = std::cos(std::max(smoothDegrees, 1.0f) * degreesToRadians);
    for (Triangle& triangle : triangles) {
        const Vector3 own = direction(triangle.AreaNormal());
        for (Corner& corner : triangle.corners) {
            Vector3 sum;
            for (const Vector3& face : facesAt[SpotOf(corner.position)])
                if (Dot(direction(face), own) >= leastCosine) sum += face;
            corner.normal = direction(sum);
        }
    }
}

void Surface::Roughen(float distance, int seed) {
    RandomGenerator chance(seed);
    std::map<Spot, Vector3> shifts; // corners at the same position move together, so that no gaps open
    ForEachCorner([&](Corner& corner) {
        // Random numbers are drawn only for a new position, in the order of the triangles. The
        // same surface and seed therefore give the same result.
        const auto [shift, isNew] = shifts.try_emplace(SpotOf(corner.position));
        if (isNew) shift->second = {chance.NextFloat(-1, 1), chance.NextFloat(-1, 1), chance.NextFloat(-1, 1)};
        corner.position += shift->second * distance;
    });
}

void Surface::Transform(const Matrix& matrix) {
    // Under uneven scaling, the plain matrix would tilt normals away from their faces. The matrix
    // must be invertible, so no scale may be 0.
    const Matrix forNormals = glm::transpose(Inverse(matrix));
    ForEachCorner([&](Corner& corner) {
        corner.position = TransformPoint(matrix, corner.position);
        corner.normal = Normalised(TransformVector(forNormals, corner.normal));
    });
    // A mirroring matrix, such as one with scale -1 in x, reverses the order of corners and would
    // turn the surface inside out. Swapping two corners restores it.
    if (glm::determinant(matrix) >= 0) return;
    for (Triangle& mirrored : triangles) std::swap(mirrored.corners[1], mirrored.corners[2]);
}

void Surface::Bend(const Course& course) {
    ForEachCorner([&](Corner& corner) {
        // Only corners move, and no triangle is split. A long part needs enough steps along z to
        // follow a curve.
        const Course::Pose pose = course.At(corner.position.z);
        corner.position = pose.position + pose.rotation * Vector3(corner.position.x, corner.position.y, 0);
        corner.normal = pose.rotation * corner.normal;
    });
}

Bounds Surface::GetBounds() const {
    // Starts from a real corner, because starting from the origin would include it in the bounds
    // even if the model is far away.
    Bounds bounds{triangles.empty() ? Vector3() : triangles[0].corners[0].position};
    for (const Triangle& triangle : triangles)
        for (const Corner& corner : triangle.corners) bounds.Include(corner.position);
    return bounds;
}

MeshData Surface::ToMesh(std::vector<MeshData::Bone> bones) const {
    MeshData mesh{.bones = std::move(bones)};
    // Corners become one vertex if these values agree. The factor 0.02 makes the grid for normals
    // coarser, 1/40 instead of 1/2000.
    std::map<std::tuple<Spot, Spot, Spot, std::uint32_t, int>, std::uint32_t> known;
    const auto indexOf = [&](const Corner& corner) {
        const Colour32 colour = ToColour32(corner.colour);
        const auto [found, isNew] =
            known.try_emplace({SpotOf(corner.position), SpotOf(corner.normal * 0.02f),
                               SpotOf({corner.uv, corner.blend}), std::bit_cast<std::uint32_t>(colour), corner.bone},
                              mesh.vertices.size());
        if (!isNew) return found->second;
        mesh.vertices.push_back({corner.position, corner.normal, corner.uv, colour});
        // Added together with the vertex, so that both lists have the same indices.
        if (!mesh.bones.empty())
            mesh.influences.push_back({{corner.bone, corner.nextBone}, {1 - corner.blend, corner.blend, 0, 0}});
        return found->second;
    };

    // Counts up to the highest slot. If only slots 0 and 2 are used, slot 1 still gets an empty
    // submesh, so that positions in the list match slot numbers.
    const int slots = triangles.empty() ? 1 : std::ranges::max(triangles, {}, &Triangle::slot).slot + 1;
    for (int slot = 0; slot < slots; ++slot) {
        const auto first = std::uint32_t(mesh.indices.size());
        for (const Triangle& triangle : triangles)
            for (const Corner& corner : triangle.corners)
                if (triangle.slot == slot) mesh.indices.push_back(indexOf(corner));
        if (slots > 1) mesh.subMeshes.push_back({first, std::uint32_t(mesh.indices.size()) - first});
    }
    return mesh;
}

}

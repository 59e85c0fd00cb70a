#pragma once
#include "content/meshes/Course.h"
#include "engine/graphics/assets/Mesh.h"

namespace content {

// A model while it is being built: separate triangles.
struct Surface {
    struct Corner {
        Vector3 position, normal;
        Vector2 uv;
        Colour colour = Colours::white;
        std::uint8_t bone = 0, nextBone = 0;
        float blend = 0; // 0: only `bone` moves the corner, 1: only `nextBone`
    };
    struct Triangle {
        Vector3 AreaNormal() const; // its length is twice the triangle's area

        std::array<Corner, 3> corners;
        int slot = 0;
    };
    using Ring = std::vector<Corner>;

    // Adds nothing if the triangle has no area.
    void AddTriangle(const Corner& a, const Corner& b, const Corner& c);
    // Seen from the visible side, `across` is to the right of `first`, `along` is above it, and `last` is opposite.
    void AddQuad(const Corner& first, const Corner& across, const Corner& along, const Corner& last);
    // Joins each ring to the next one with triangles. The caller must list the corners of each ring from left to right,
    // as seen from outside with the next ring above.
    void AddSkin(const std::vector<Ring>& rings);
    void Add(const Surface& other);

    template <class Change> void ForEachCorner(const Change& change) {
        for (Triangle& triangle : triangles)
            for (Corner& corner : triangle.corners) change(corner);
    }
    // Calculates the normals. Faces that meet at a smaller angle than this are shaded as one round surface.
    void WorkOutNormals(float smoothDegrees);
    void Roughen(float distance, int seed);
    void Transform(const Matrix& matrix);
    void Bend(const Course& course); // z becomes the distance along the course
    Bounds GetBounds() const;

    MeshData ToMesh(std::vector<MeshData::Bone> bones = {}) const;

    std::vector<Triangle> triangles;
};

}

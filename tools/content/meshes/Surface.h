#pragma once
#include "content/meshes/Course.h"
#include "engine/graphics/assets/Mesh.h"

namespace content {

// Loose triangles while a model is put together.
struct Surface {
    struct Corner {
        Vector3 position, normal;
        Vector2 uv;
        Colour colour = Colours::white;
        std::uint8_t bone = 0, nextBone = 0;
        float blend = 0; // towards the next bone
    };
    struct Triangle {
        Vector3 AreaNormal() const; // as long as twice its area

        std::array<Corner, 3> corners;
        int slot = 0;
    };
    using Ring = std::vector<Corner>;

    // Those without an area are left out.
    void AddTriangle(const Corner& a, const Corner& b, const Corner& c);
    // `across` runs to the right and `along` upwards for whoever sees it.
    void AddQuad(const Corner& first, const Corner& across, const Corner& along, const Corner& last);
    // Joins each ring to the next, all round. Seen from outside with the next ring above, their corners run to the
    // right.
    void AddSkin(const std::vector<Ring>& rings);
    void Add(const Surface& other);

    template <class Change> void ForEachCorner(const Change& change) {
        for (Triangle& triangle : triangles)
            for (Corner& corner : triangle.corners) change(corner);
    }
    // Faces that meet at less than this angle are shaded as one round surface.
    void WorkOutNormals(float smoothDegrees);
    void Roughen(float distance, int seed);
    void Transform(const Matrix& matrix);
    void Bend(const Course& course); // z becomes the distance along it
    Bounds GetBounds() const;

    MeshData ToMesh(std::vector<MeshData::Bone> bones = {}) const;

    std::vector<Triangle> triangles;
};

}

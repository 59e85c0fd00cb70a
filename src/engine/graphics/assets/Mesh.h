#pragma once
#include "engine/base/Asset.h"
#include "engine/base/Authored.h"
#include "engine/base/Loader.h"
#include "engine/maths/Bounds.h"
#include "engine/maths/Colour.h"

namespace engine {

struct Vertex {
    Vector3 position;
    Vector3 normal = Direction::back;
    Vector2 uv; // from the bottom left
    Colour32 colour{255, 255, 255, 255};
};

// A stretch of a mesh's indices; of its vertices, if it has no indices.
struct IndexRange {
    std::uint32_t first = 0, count = 0;

    bool operator==(const IndexRange&) const = default;
};

// Triangles, each seen from the side on which its corners run clockwise.
struct MeshData {
    struct Bone {
        std::string name;
        Matrix bindPose; // from the mesh's space into the bone's, at rest
    };
    struct Influence {
        std::array<std::uint8_t, 4> bones{};
        Vector4 weights{1, 0, 0, 0}; // their sum is 1
    };

    void Clear(); // keeps the capacity
    // Bottom left, bottom right, top left, top right.
    void AddQuad(const std::array<Vertex, 4>& corners);

    std::vector<Vertex> vertices;
    std::vector<std::uint32_t> indices; // without any, every three vertices are a triangle
    std::vector<IndexRange> subMeshes;  // one for each material slot; without any, all is one
    std::vector<Bone> bones;
    std::vector<Influence> influences; // one for each vertex, if there are bones
};

// For the content builder: the fields of a Mesh asset.
Authored ToAuthored(const MeshData& data);
void LoadAuthored(MeshData& mesh, const Authored& data, Loader& loader);

// A shape to draw or to collide with. Its data stays in main memory. One that code fills is made with
// Asset::Make<Mesh>() and destroyed by its user.
class Mesh : public Asset {
public:
    static Mesh& Quad(); // upright, 1 × 1 around the origin, seen from -z; shared by all

    const MeshData& Data() const { return m_data; }
    // To be called anew for every change: the next drawing takes it over.
    MeshData& Edit() {
        ++m_revision;
        m_bounds.reset();
        return m_data;
    }
    std::uint32_t Revision() const { return m_revision; }

    const Bounds& GetBounds() const;
    IndexRange Whole() const;
    int SubMeshCount() const { return m_data.subMeshes.empty() ? 1 : int(m_data.subMeshes.size()); }
    IndexRange SubMesh(int index) const { return m_data.subMeshes.empty() ? Whole() : m_data.subMeshes.at(index); }

private:
    MeshData m_data;

    std::uint32_t m_revision = 0;
    mutable std::optional<Bounds> m_bounds;

    DESCRIBE(Mesh, Asset, m_data)
};

}

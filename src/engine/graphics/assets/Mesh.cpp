#include "engine/graphics/assets/Mesh.h"
#include "engine/base/Shared.h"
#include <algorithm>
#include <cstring>

namespace engine {
namespace {

constexpr float farthest = 1e6f; // meshes with larger coordinates are refused as faulty

struct BuiltInMeshes {
    Ref<Mesh> quad;
};

template <class T> Authored AsBytes(std::span<const T> items, std::string name) {
    return Authored::Text({reinterpret_cast<const char*>(items.data()), items.size_bytes()}, std::move(name));
}

// Copies the bytes into the list. Without any bytes, the list becomes empty. Returns false if the number of bytes is
// not a multiple of sizeof(T).
template <class T> bool ReadBytes(std::vector<T>& items, const Authored* bytes) {
    items.clear();
    if (!bytes || bytes->text.empty()) return true;
    if (bytes->text.size() % sizeof(T) != 0) return false;
    items.resize(bytes->text.size() / sizeof(T));
    std::memcpy(items.data(), bytes->text.data(), bytes->text.size());
    return true;
}

bool ReadBones(std::vector<MeshData::Bone>& bones, const Authored* data) {
    bones.clear();
    if (!data) return true;
    for (const Authored& bone : data->items) {
        if (bone.text.size() != sizeof(Matrix)) return false;
        std::memcpy(&bones.emplace_back(bone.name).bindPose, bone.text.data(), sizeof(Matrix));
    }
    return true;
}

std::size_t CornerCount(const MeshData& mesh) {
    return mesh.indices.empty() ? mesh.vertices.size() : mesh.indices.size();
}

bool FitsTogether(const MeshData& mesh) {
    const auto isVertex = [&](std::uint32_t index) { return index < mesh.vertices.size(); };
    const auto liesInside = [&](IndexRange range) {
        return std::size_t(range.first) + range.count <= CornerCount(mesh);
    };
    const auto namesBones = [&](const MeshData::Influence& influence) {
        return std::ranges::max(influence.bones) < mesh.bones.size();
    };
    const auto isInReach = [](const Vertex& vertex) {
        return glm::all(glm::lessThanEqual(glm::abs(vertex.position), Vector3(farthest)));
    };
    return std::ranges::all_of(mesh.vertices, isInReach) && std::ranges::all_of(mesh.indices, isVertex) &&
           std::ranges::all_of(mesh.subMeshes, liesInside) &&
           mesh.influences.size() == (mesh.bones.empty() ? 0 : mesh.vertices.size()) &&
           std::ranges::all_of(mesh.influences, namesBones);
}

}

REGISTER_TYPE(Mesh);
DOWNLOADABLE(Mesh);

void MeshData::Clear() {
    vertices.clear();
    indices.clear();
    subMeshes.clear();
    bones.clear();
    influences.clear();
}

void MeshData::AddQuad(const std::array<Vertex, 4>& corners) {
    const auto first = std::uint32_t(vertices.size());
    vertices.insert(vertices.end(), corners.begin(), corners.end());
    indices.insert(indices.end(), {first, first + 2, first + 3, first + 3, first + 1, first});
}

Authored ToAuthored(const MeshData& data) {
    std::vector<Authored> bones;
    for (const MeshData::Bone& bone : data.bones) bones.push_back(AsBytes(std::span(&bone.bindPose, 1), bone.name));
    return Authored::Map(
        {Authored::Map({AsBytes(std::span(data.vertices), "vertices"), AsBytes(std::span(data.indices), "indices"),
                        AsBytes(std::span(data.subMeshes), "subMeshes"), Authored::Map(std::move(bones), "bones"),
                        AsBytes(std::span(data.influences), "influences")},
                       "data")});
}

void LoadAuthored(MeshData& mesh, const Authored& data, Loader& loader) {
    const bool read = ReadBytes(mesh.vertices, data.Find("vertices")) &&
                      ReadBytes(mesh.indices, data.Find("indices")) &&
                      ReadBytes(mesh.subMeshes, data.Find("subMeshes")) && ReadBones(mesh.bones, data.Find("bones")) &&
                      ReadBytes(mesh.influences, data.Find("influences"));
    if (read && FitsTogether(mesh)) return;
    mesh.Clear();
    loader.Mistake(data, "the vertices, triangles and bones of this mesh do not fit together");
}

Mesh& Mesh::Quad() {
    Ref<Mesh>& quad = Shared<BuiltInMeshes>().quad;
    if (!quad) {
        const auto corner = [](float u, float v) { return Vertex{.position = {u - 0.5f, v - 0.5f, 0}, .uv = {u, v}}; };
        quad = Make<Mesh>("quad");
        quad->Edit().AddQuad({corner(0, 0), corner(1, 0), corner(0, 1), corner(1, 1)});
    }
    return *quad;
}

const Bounds& Mesh::GetBounds() const {
    if (m_bounds) return *m_bounds;
    if (m_data.vertices.empty()) return m_bounds.emplace();
    Vector3 min = m_data.vertices[0].position, max = min;
    for (const Vertex& vertex : m_data.vertices) {
        min = glm::min(min, vertex.position);
        max = glm::max(max, vertex.position);
    }
    return m_bounds.emplace(Bounds::FromMinMax(min, max));
}

IndexRange Mesh::Whole() const { return {0, std::uint32_t(CornerCount(m_data))}; }

}

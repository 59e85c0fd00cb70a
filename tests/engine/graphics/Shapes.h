#pragma once
#include "engine/graphics/renderers/MeshRenderer.h"
#include "engine/scene/Object.h"

// Simple meshes and objects for tests and benchmarks.
namespace shapes {

using namespace engine;

// Makes a grid. `vertexAt` gets texture coordinates from 0 to 1 and returns a vertex.
template <class VertexAt> Mesh& MakeGrid(int columns, int rows, VertexAt vertexAt) {
    Mesh& mesh = Asset::Make<Mesh>();
    MeshData& data = mesh.Edit();
    for (int y = 0; y <= rows; ++y)
        for (int x = 0; x <= columns; ++x) data.vertices.push_back(vertexAt(Vector2(x, y) / Vector2(columns, rows)));
    for (int cell = 0; cell < columns * rows; ++cell) {
        const std::uint32_t low = cell + cell / columns, high = low + columns + 1;
        data.indices.insert(data.indices.end(), {low, high, high + 1, high + 1, low + 1, low});
    }
    return mesh;
}

// Makes a level floor of 1 × 1 around the origin.
inline Mesh& MakeFloor(int columns = 1, int rows = 1) {
    return MakeGrid(columns, rows, [](Vector2 uv) { return Vertex{{uv.x - 0.5f, 0, uv.y - 0.5f}, Direction::up, uv}; });
}

// Makes an upright ring, or a ball if the radius is 0.
inline Mesh& MakeRing(float radius, float thickness, int columns, int rows) {
    return MakeGrid(columns, rows, [&](Vector2 uv) {
        const Vector3 outwards = FromEuler(0, 0, uv.x * 360) * Direction::right;
        const float angle = (uv.y - 0.5f) * (radius > 0 ? -2 * pi : -pi);
        const Vector3 normal = outwards * std::cos(angle) + Direction::forward * std::sin(angle);
        return Vertex{outwards * radius + normal * thickness, normal, uv};
    });
}

inline Material& MakePaint(Shader shader, Colour colour) {
    Material& material = Material::Make(shader);
    material.SetColour(colour);
    return material;
}

inline MeshRenderer& Place(Mesh& mesh, Ref<Material> material, Vector3 position, Vector3 scale = Vector3(1)) {
    Object& object = Object::Make("Shape");
    object.SetLocalPosition(position);
    object.SetLocalScale(scale);
    MeshRenderer& renderer = object.Add<MeshRenderer>();
    renderer.SetMesh(mesh);
    renderer.SetMaterial(material);
    return renderer;
}

}

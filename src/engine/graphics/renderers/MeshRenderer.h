#pragma once
#include "engine/graphics/renderers/Renderer.h"

namespace engine {

// Draws a mesh at its object. Parts of the mesh without a material get the default one: lit, in the colours of the
// vertices.
class MeshRenderer : public Renderer {
public:
    Ref<Mesh> GetMesh() const { return m_mesh; }
    void SetMesh(Ref<Mesh> mesh) { m_mesh = mesh; }
    Bounds WorldBounds() const;

    void AddDraws(DrawList& list) override;

private:
    Ref<Mesh> m_mesh;

    DESCRIBE(MeshRenderer, Renderer, m_mesh)
};

}

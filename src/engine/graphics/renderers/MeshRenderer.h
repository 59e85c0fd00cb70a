#pragma once
#include "engine/graphics/renderers/Renderer.h"

namespace engine {

// Shows a mesh at its object. Slots without a material are lit and show the vertex colours.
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

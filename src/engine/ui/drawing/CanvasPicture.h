#pragma once
#include "engine/graphics/renderers/DrawList.h"
#include "engine/ui/Graphic.h"

namespace engine {

// The vertices of all graphics on one canvas, already faded and clipped. Draws them with as few draw calls as their
// overlaps allow.
class CanvasPicture {
public:
    explicit CanvasPicture(Canvas& canvas);
    ~CanvasPicture();
    CanvasPicture(const CanvasPicture&) = delete;

    // Rebuilds the vertex buffer if `changed` is true, or if the fading, the clipping or the glyphs have changed. Also
    // updates nested canvases that have no sorting of their own.
    void Update(bool changed);
    void AddDraws(DrawList& list, Draw draw) const;
    // Returns whether the canvas has an opaque image that fills the screen.
    bool FillsScreen() const;

private:
    // The combined effect of all canvas groups and clippers above an object.
    struct Surroundings {
        bool operator==(const Surroundings&) const = default;

        float alpha = 1;
        std::optional<Rect> clip;
    };
    // Either one draw call, or a nested canvas that is drawn between the draw calls.
    struct Batch {
        const Material& GetMaterial() const { return material ? *material : Material::Default(Shader::Interface); }

        Ref<Texture> texture;
        Ref<Material> material;
        Rect bounds;
        Rect solid; // a part of `bounds` that is opaque, if the texture and the material are
        IndexRange range;
        Ref<Canvas> canvas;
        const CanvasPicture* picture = nullptr;
    };
    struct Element {
        Graphic* graphic;
        std::size_t batch;
    };

    bool FillsScreen(const Batch& batch) const;
    void Assemble();
    void Gather(const Object& object, Surroundings surroundings);
    void Place(Graphic& graphic, const Surroundings& surroundings);
    void AddToBatch(Graphic& graphic, Ref<Texture> texture);
    void FillMesh();

    Canvas& m_canvas;
    Ref<Mesh> m_mesh; // the destructor destroys the mesh, because a Ref doesn't own its object
    std::vector<Batch> m_batches;
    std::vector<Element> m_elements; // used only during Assemble()

    Surroundings m_surroundings;
    int m_glyphRevision = -1, m_assembly = 0;
};

}

#pragma once
#include "engine/graphics/renderers/DrawList.h"
#include "engine/ui/Graphic.h"

namespace engine {

// The one buffer of a canvas, which owns it: the vertices of its graphics in the world, faded and clipped, and grouped
// into as few draws as their overlaps allow.
class CanvasPicture {
public:
    explicit CanvasPicture(Canvas& canvas);
    ~CanvasPicture();
    CanvasPicture(const CanvasPicture&) = delete;

    // Also updates the canvases that keep their place within it.
    void Update(bool changed);
    void AddDraws(DrawList& list, Draw draw) const;

private:
    // What groups and clippers above do to an object.
    struct Surroundings {
        bool operator==(const Surroundings&) const = default;

        float alpha = 1;
        std::optional<Rect> clip;
    };
    // One draw, or the place of a nested canvas.
    struct Batch {
        Ref<Texture> texture;
        Ref<Material> material;
        Rect bounds;
        IndexRange range;
        Ref<Canvas> canvas;
        const CanvasPicture* picture = nullptr;
    };
    struct Element {
        Graphic* graphic;
        std::size_t batch;
    };

    void Assemble();
    void Gather(const Object& object, Surroundings surroundings);
    void Place(Graphic& graphic, const Surroundings& surroundings);
    void AddToBatch(Graphic& graphic, Ref<Texture> texture);
    void FillMesh();

    Canvas& m_canvas;
    Ref<Mesh> m_mesh; // owned
    std::vector<Batch> m_batches;
    std::vector<Element> m_elements; // while it is assembled

    Surroundings m_surroundings;
    int m_glyphRevision = -1, m_assembly = 0;
};

}

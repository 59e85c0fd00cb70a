#pragma once
#include "engine/base/Listeners.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/drawing/UiVertices.h"

namespace engine {

class Canvas;

// Base of images and texts, which a canvas draws. An object has at most one Graphic. Its vertices are made again only
// when its look changes.
class Graphic : public UiComponent {
public:
    Colour GetColour() const { return m_colour; }
    void SetColour(Colour colour) { Restyle(m_colour, colour); }
    float Alpha() const { return m_colour.a; }
    void SetAlpha(float alpha) { SetColour(m_colour.WithAlpha(alpha)); }
    Ref<Material> GetMaterial() const { return m_material; } // null for the default material
    void SetMaterial(Ref<Material> material) { Restyle(m_material, material); }
    // Transparency makes no difference. By default, images can be touched and texts can't.
    bool TakesTouches() const { return m_takesTouches; }
    void SetTakesTouches(bool takes) { m_takesTouches = takes; }

    // Makes the vertices again before the next drawing.
    void MarkForRebuild();
    Listeners<>& OnMarked() { return m_onMarked; } // called immediately by each MarkForRebuild()

    // Returns the size that the content needs. The height is calculated for the current width.
    virtual float PreferredSize(Axis axis) = 0;
    // Returns the vertices in the object's local space, after the MeshEffects on the object have changed them.
    const UiVertices& Vertices();
    virtual Ref<Texture> GetTexture() const = 0; // if it is null, nothing is drawn

protected:
    explicit Graphic(bool takesTouches) : m_takesTouches(takesTouches) {}

    virtual void BuildVertices(UiVertices& vertices) = 0;
    // Called after the MeshEffects. An override can add an outline or shadow behind the graphic.
    virtual void AddBacking(UiVertices&) {}
    // Returns true if the vertices must be made again although MarkForRebuild() has not been called.
    virtual bool Outdated() const { return false; }

    // Sets a field that influences the look, but not the preferred size. Marks the graphic for a rebuild.
    template <class T> void Restyle(T& field, const T& value) {
        if (field == value) return;
        field = value;
        MarkForRebuild();
    }
    // Sets a field that influences the preferred size. Marks the graphic for a rebuild and for a layout update.
    template <class T, class V> void Resize(T& field, const V& value) {
        if (field == value) return;
        field = value;
        MarkWithLayout();
    }
    void MarkWithLayout();

    void OnEnable() override;
    void OnDisable() override;
    void OnValuesWritten() override { MarkWithLayout(); }
    void OnMoved() override;
    void OnHierarchyChanged(HierarchyChange change) override;

private:
    friend class CanvasPicture;
    void RedrawCanvases();

    Colour m_colour = Colours::white;
    Ref<Material> m_material;
    bool m_takesTouches;

    bool m_marked = true;
    UiVertices m_vertices;
    std::size_t m_backingCount = 0;
    Listeners<> m_onMarked;

    // The vertices as the canvas last used them: in world space, faded and clipped.
    struct Placed {
        bool valid = false;
        Ref<Canvas> canvas;
        float alpha = 1;
        std::optional<Rect> clip;
        Rect bounds;
        UiVertices vertices;
        int assembly = 0;
        std::size_t first = 0;
    } m_placed;

    DESCRIBE(Graphic, UiComponent, m_colour, m_material, m_takesTouches, SetColour)
};

}

#pragma once
#include "engine/base/Listeners.h"
#include "engine/graphics/assets/Material.h"
#include "engine/graphics/assets/Texture.h"
#include "engine/ui/UiComponent.h"
#include "engine/ui/drawing/UiVertices.h"

namespace engine {

class Canvas;

// What a canvas draws in a rectangle: an image or a text. An object has at most one. Its vertices are made only when a
// frame is drawn, and again only after it was marked.
class Graphic : public UiComponent {
public:
    Colour GetColour() const { return m_colour; }
    void SetColour(Colour colour) { Restyle(m_colour, colour); }
    float Alpha() const { return m_colour.a; }
    void SetAlpha(float alpha) { SetColour(m_colour.WithAlpha(alpha)); }
    Ref<Material> GetMaterial() const { return m_material; } // none for the default one
    void SetMaterial(Ref<Material> material) { Restyle(m_material, material); }
    // Images do, texts do not, unless authored otherwise. Alpha does not matter.
    bool TakesTouches() const { return m_takesTouches; }
    void SetTakesTouches(bool takes) { m_takesTouches = takes; }

    // It makes its vertices anew before the next drawing.
    void MarkForRebuild();
    Listeners<>& OnMarked() { return m_onMarked; } // at once, at every mark

    // The size that it would like to have; a height holds for its present width.
    virtual float PreferredSize(Axis axis) = 0;
    // In its own space, with the effects of its object.
    const UiVertices& Vertices();
    virtual Ref<Texture> GetTexture() const = 0; // without one nothing is drawn

protected:
    explicit Graphic(bool takesTouches) : m_takesTouches(takesTouches) {}

    virtual void BuildVertices(UiVertices& vertices) = 0;
    virtual void AddBacking(UiVertices&) {} // after the effects: puts vertices before all others
    // Something that its vertices rest on has changed without a mark.
    virtual bool Outdated() const { return false; }

    // Write a field that changes only the picture; one that changes the preferred size too.
    template <class T> void Restyle(T& field, const T& value) {
        if (field == value) return;
        field = value;
        MarkForRebuild();
    }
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

    // Its vertices as its canvas last took them: in the world, faded and clipped.
    struct Placed {
        bool valid = false;
        Ref<Canvas> canvas;
        float alpha = 1;
        std::optional<Rect> clip;
        Rect bounds;
        UiVertices vertices;
        int assembly = 0; // of the canvas's buffer, in which they began at `first`
        std::size_t first = 0;
    } m_placed;

    DESCRIBE(Graphic, UiComponent, m_colour, m_material, m_takesTouches, SetColour)
};

}

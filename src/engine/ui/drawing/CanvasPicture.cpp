/*
 * Turns the graphics below a canvas into one vertex buffer and a list of batches, and hands these
 * to the renderer. Update() compares the surroundings and the glyph revision with those of the
 * last rebuild. If needed, Assemble() walks the hierarchy with Gather(), where Place() moves,
 * fades and clips the vertices of a graphic and AddToBatch() assigns them to a draw call;
 * FillMesh() then writes the buffer. Update() must run before AddDraws() and FillsScreen(),
 * because it sets the pointers to the pictures of nested canvases.
 */
#include "engine/ui/drawing/CanvasPicture.h"
#include "engine/device/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Clipper.h"
#include "engine/ui/text/GlyphAtlas.h"
#include <algorithm>

namespace engine {
namespace {

struct Scratch {
    UiVertices unclipped;
};

Rect Union(const Rect& a, const Rect& b) {
    return Rect::FromMinMax(glm::min(a.Min(), b.Min()), glm::max(a.Max(), b.Max()));
}

// Returns whether the triangles are opaque and fill their bounds. There are several rectangles if an image has borders.
bool AreSolid(std::span<const Vertex> triangles, const Rect& bounds) {
    float area = 0;
    for (std::size_t i = 0; i < triangles.size(); i += 3) {
        const Vector3 corner = triangles[i].position;
        // The length of the cross product is twice the triangle's area.
        area += glm::length(glm::cross(triangles[i + 1].position - corner, triangles[i + 2].position - corner)) / 2;
    }
    const float whole = bounds.width * bounds.height;
    // A box of 200 by 100 has an area of 20,000, so the sum may be off by 2. An empty box is never
    // solid, since no difference is less than 0.
    return std::abs(area - whole) < whole * 1e-4f &&
           std::ranges::all_of(triangles, [](const Vertex& vertex) { return vertex.colour.a == 255; });
}

bool Encloses(const Rect& outer, const Rect& inner) {
    return inner.x >= outer.x && inner.y >= outer.y && inner.XMax() <= outer.XMax() && inner.YMax() <= outer.YMax();
}

}

CanvasPicture::CanvasPicture(Canvas& canvas) : m_canvas(canvas), m_mesh(Asset::Make<Mesh>(canvas.Name())) {}

CanvasPicture::~CanvasPicture() {
    if (m_mesh) m_mesh->Destroy();
}

void CanvasPicture::Update(bool changed) {
    const Object& object = m_canvas.GetObject();
    const Ref<Object> parent = object.Parent();
    // Start from the parent, because Gather() begins at the canvas's own object and applies the
    // group there itself.
    const Surroundings surroundings{parent ? CanvasGroup::EffectOn(*parent).alpha : 1, Clipper::AreaAbove(object)};
    // Read before Assemble(), so a revision that changes during the rebuild is noticed at the next
    // Update().
    const int glyphRevision = Shared<GlyphAtlas>().Revision();
    if (changed || surroundings != m_surroundings || glyphRevision != m_glyphRevision) {
        m_surroundings = surroundings;
        m_glyphRevision = glyphRevision;
        Assemble();
    }
    // Needed even without a rebuild here: a nested canvas can change on its own.
    for (Batch& batch : m_batches)
        if (batch.canvas) batch.picture = &batch.canvas->Picture();
}

void CanvasPicture::AddDraws(DrawList& list, Draw draw) const {
    draw.mesh = m_mesh.Get();
    draw.twoSided = true;
    for (const Batch& batch : m_batches) {
        if (batch.canvas) batch.picture->AddDraws(list, draw);
        if (!batch.texture) continue;
        draw.range = batch.range;
        draw.texture = batch.texture.Get();
        draw.material = &batch.GetMaterial();
        draw.fillsScreen = FillsScreen(batch);
        list.Add(draw);
    }
}

bool CanvasPicture::FillsScreen() const {
    return std::ranges::any_of(m_batches, [this](const Batch& batch) {
        return batch.canvas ? batch.picture->FillsScreen() : FillsScreen(batch);
    });
}

bool CanvasPicture::FillsScreen(const Batch& batch) const {
    if (!batch.texture || !batch.texture->IsOpaque()) return false;
    const Material& material = batch.GetMaterial();
    if (material.GetShader() != Shader::Interface || material.GetColour().a < 1) return false;
    // Allows for rounding: on a screen of 1920 by 1080 pixels, the area from 0.1 to 1919.9 and
    // from 0.1 to 1079.9 must be covered.
    constexpr Vector2 tolerance(0.1f); // in pixels
    return Encloses(batch.solid, Rect::FromMinMax(m_canvas.ScreenToWorld(tolerance),
                                                  m_canvas.ScreenToWorld(Screen::Size() - tolerance)));
}

void CanvasPicture::Assemble() {
    m_batches.clear();
    m_elements.clear();
    Gather(m_canvas.GetObject(), m_surroundings);
    FillMesh();
}

// Visits parents before children and siblings in order, so later batches are drawn over earlier
// ones. Takes the surroundings by value, so a group or clipper affects only its own branch.
void CanvasPicture::Gather(const Object& object, Surroundings surroundings) {
    if (const Ref<Canvas> canvas = object.Find<Canvas>(); canvas && canvas.Get() != &m_canvas) {
        // The nested canvas gathers its own branch. Its batch only marks its place in the order.
        if (canvas->Active() && !canvas->OverridesSorting()) m_batches.push_back({.canvas = canvas});
        return;
    }
    if (const Ref<CanvasGroup> group = object.Find<CanvasGroup>())
        surroundings.alpha = group->Within({surroundings.alpha}).alpha;
    if (const Ref<Graphic> graphic = FindActive<Graphic>(object); graphic && surroundings.alpha > 0) {
        Place(*graphic, surroundings);
        if (!graphic->m_placed.vertices.empty()) AddToBatch(*graphic, graphic->GetTexture());
    }
    if (!object.FirstChild()) return;
    // Comes after the object's own graphic, so a clipper cuts only what is below it.
    if (const Ref<Clipper> clipper = FindActive<Clipper>(object))
        surroundings.clip = clipper->Within(surroundings.clip);
    for (Ref<Object> child = object.FirstChild(); child; child = child->NextSibling())
        if (child->SwitchedOn()) Gather(*child, surroundings);
}

void CanvasPicture::Place(Graphic& graphic, const Surroundings& surroundings) {
    const UiVertices& own = graphic.Vertices();
    Graphic::Placed& placed = graphic.m_placed;
    const bool sameSurroundings = placed.alpha == surroundings.alpha && placed.clip == surroundings.clip;
    // The matrix isn't compared, so `valid` must be reset when the object moves.
    if (placed.valid && sameSurroundings && placed.canvas.Get() == &m_canvas) return;
    placed.valid = true;
    placed.canvas = m_canvas;
    placed.alpha = surroundings.alpha;
    placed.clip = surroundings.clip;
    // No assembly has the number -1, so FillMesh() will copy these vertices.
    placed.assembly = -1;

    const Matrix& matrix = graphic.GetObject().LocalToWorld();
    const Vector2 right = matrix[0], up = matrix[1], origin = matrix[3];
    placed.vertices = own;
    for (std::size_t i = 0; Vertex & vertex : placed.vertices) {
        // The vertices of outlines and shadows come first. With an alpha of 0.5 they get 0.125.
        const float alpha = i++ < graphic.m_backingCount ? BackingAlpha(surroundings.alpha) : surroundings.alpha;
        vertex.position = {origin + right * vertex.position.x + up * vertex.position.y, 0};
        vertex.colour.a = std::uint8_t(vertex.colour.a * alpha);
    }
    const auto unseen = [](const Vertex& vertex) { return vertex.colour.a == 0; };
    if (std::ranges::all_of(placed.vertices, unseen)) return placed.vertices.clear();
    placed.bounds = BoundsOf(placed.vertices);
    if (!placed.clip || Encloses(*placed.clip, placed.bounds)) return;

    if (!placed.clip->Overlaps(placed.bounds)) return placed.vertices.clear();
    // AddClipped() appends to its target, so it can't read from the same vector.
    UiVertices& unclipped = Shared<Scratch>().unclipped = placed.vertices;
    placed.vertices.clear();
    AddClipped(placed.vertices, unclipped, *placed.clip);
    placed.bounds = BoundsOf(placed.vertices);
}

// Adds the graphic to a batch with the same texture and material. Starts a new batch if there is none, or if a later
// batch would cover the graphic.
void CanvasPicture::AddToBatch(Graphic& graphic, Ref<Texture> texture) {
    const Rect& bounds = graphic.m_placed.bounds;
    std::size_t joined = m_batches.size();
    for (std::size_t i = m_batches.size(); i-- > 0;) {
        const Batch& batch = m_batches[i];
        // Nothing may move to the other side of a nested canvas, whose bounds aren't known here.
        if (batch.canvas) break;
        if (batch.texture == texture && batch.material == graphic.GetMaterial()) joined = i;
        if (joined == i || batch.bounds.Overlaps(bounds)) break;
    }
    if (joined == m_batches.size()) m_batches.push_back({texture, graphic.GetMaterial(), bounds});
    Batch& batch = m_batches[joined];
    batch.bounds = Union(batch.bounds, bounds);
    // Keep only the widest opaque image. The union of two could have gaps.
    if (texture && texture->IsOpaque() && bounds.width > batch.solid.width &&
        AreSolid(graphic.m_placed.vertices, bounds))
        batch.solid = bounds;
    batch.range.count += graphic.m_placed.vertices.size();
    // An index, because m_batches may move when it grows.
    m_elements.push_back({&graphic, joined});
}

void CanvasPicture::FillMesh() {
    std::uint32_t total = 0;
    // Counts of 6, 12 and 6 give the first indices 0, 6 and 18. The counts go back to 0 and then
    // serve as write positions.
    for (Batch& batch : m_batches) {
        batch.range.first = total;
        total += std::exchange(batch.range.count, 0);
    }
    UiVertices& vertices = m_mesh->Edit().vertices;
    // Keeps the old vertices at the front, which the loop below relies on when it skips a copy.
    vertices.resize(total);

    const int last = m_assembly++;
    for (const auto& [graphic, batch] : m_elements) {
        Graphic::Placed& placed = graphic->m_placed;
        IndexRange& range = m_batches[batch].range;
        const std::size_t first = range.first + range.count;
        // Copy the vertices, unless the previous rebuild has already put the same vertices at this place in the buffer.
        if (placed.assembly != last || placed.first != first)
            std::ranges::copy(placed.vertices, vertices.begin() + first);
        placed.assembly = m_assembly;
        placed.first = first;
        range.count += placed.vertices.size();
    }
}

}

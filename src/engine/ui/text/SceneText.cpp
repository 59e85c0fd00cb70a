/*
 * Shows a text in the scene through a mesh that is made again only when needed. Changed values
 * reset m_glyphRevision, and AddDraws() calls Rebuild() when it differs from the atlas's revision.
 */
#include "engine/ui/text/SceneText.h"
#include "engine/base/Shared.h"
#include "engine/scene/Object.h"
#include "engine/ui/text/GlyphAtlas.h"

namespace engine {

REGISTER_TYPE(SceneText);
DOWNLOADABLE(SceneText);

namespace {

// The font size of the glyphs in the texture, in pixels. Near the camera a text looks slightly blurred, but the runner
// passes it quickly.
constexpr float glyphPixels = 72;

}

SceneText::~SceneText() {
    if (m_mesh) m_mesh->Destroy();
}

void SceneText::AddDraws(DrawList& list) {
    if (m_text.empty()) return;
    GlyphAtlas& atlas = Shared<GlyphAtlas>();
    // An empty m_glyphRevision differs from every number, so the first draw makes the mesh that is
    // used below.
    if (m_glyphRevision != atlas.Revision()) {
        // Clearing the atlas invalidates the quads just made, so they are made again until all
        // glyphs fit or the atlas cannot grow.
        do Rebuild();
        while (atlas.MakeRoom());
    }
    list.Add({.mesh = m_mesh.Get(),
              .range = m_mesh->Whole(),
              .material = &Material::Default(Shader::Transparent),
              .matrix = GetObject().LocalToWorld(),
              .texture = atlas.GetTexture().Get()});
}

void SceneText::Rebuild() {
    GlyphAtlas& atlas = Shared<GlyphAtlas>();
    m_glyphRevision = atlas.Revision();
    if (!m_mesh) m_mesh = Asset::Make<Mesh>(Name());
    UiVertices& vertices = m_mesh->Edit().vertices;
    vertices.clear();

    m_layout.Shape(m_text, m_font ? m_font : Font::Default(), HasFlag(m_style, FontStyle::Bold), true);
    // With infinite width, only line breaks in the text end a line.
    m_layout.Measure(m_characterSize, infinity, 1);
    atlas.AddQuads(vertices, m_layout.Place({}, m_align, m_characterSize, 1),
                   {m_characterSize, glyphPixels, m_outline, HasFlag(m_style, FontStyle::Italic), m_colour});
    if (m_outline > 0) GlyphAtlas::AddBacking(vertices, vertices.size(), {true, {}, m_outlineColour});
}

}

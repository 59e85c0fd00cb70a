#pragma once
#include "engine/graphics/renderers/Drawable.h"
#include "engine/ui/text/TextLayout.h"

namespace engine {

// A text in the 3D scene, at its object's position. It can be read by a camera that looks in the same direction as the
// object. Nearer objects hide it.
class SceneText final : public Drawable {
public:
    ~SceneText() override;

    const std::string& GetText() const { return m_text; }
    void SetText(std::string_view text) { Write(m_text, text); }
    Colour GetColour() const { return m_colour; }
    void SetColour(Colour colour) { Write(m_colour, colour); }
    void SetCharacterSize(float size) { Write(m_characterSize, size); } // the font size, in the object's units

    void AddDraws(DrawList& list) override;

protected:
    void OnValuesWritten() override { m_glyphRevision.reset(); }

private:
    template <class T, class V> void Write(T& field, const V& value) {
        if (field == value) return;
        field = value;
        m_glyphRevision.reset();
    }
    void Rebuild();

    std::string m_text;
    Ref<Font> m_font;
    float m_characterSize = 1, m_outline = 0; // m_outline is a fraction of the size
    Colour m_colour = Colours::white, m_outlineColour = Colours::black;
    Align m_align = Align::Centre;
    FontStyle m_style = FontStyle::Normal;

    TextLayout m_layout;
    Ref<Mesh> m_mesh;                   // destroyed with this component
    std::optional<int> m_glyphRevision; // the atlas revision for which the mesh was made

    DESCRIBE(SceneText, Drawable, m_text, m_font, m_characterSize, m_outline, m_colour, m_outlineColour, m_align,
             m_style)
};

}

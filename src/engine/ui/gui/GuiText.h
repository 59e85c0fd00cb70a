#pragma once
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/gui/GuiSkin.h"

namespace engine {

// The icon and text of one control of the GUI. Exists only while the control is drawn.
class GuiText {
public:
    static float LineHeight(const Gui::Style& style) { return std::round(style.fontSize * 1.25f); }
    static std::string Plain(std::string_view text); // the first 64 bytes at most, without tags

    // If the style has no width, the text wraps at `room`.
    GuiText(std::string_view text, const Gui::Style& style, Ref<Sprite> icon, Vector2 padding, float room);

    Vector2 Box() const; // the size that the control needs
    void Draw(const Rect& box) const;

private:
    float IconWidth() const;
    Vector2 Size() const;
    // Returns the size of the text. If `origin` is set, also draws the text there.
    Vector2 Write(std::optional<Vector2> origin) const;

    std::string_view m_text;
    const Gui::Style& m_style;
    Ref<Sprite> m_icon;
    Vector2 m_padding;
    float m_textWidth;
    mutable std::optional<Vector2> m_size; // measured when first needed
};

}

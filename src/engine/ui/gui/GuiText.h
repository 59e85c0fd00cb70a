#pragma once
#include "engine/graphics/assets/Sprite.h"
#include "engine/ui/gui/GuiSkin.h"

namespace engine {

// The icon and text of one control of the GUI, while that is drawn.
class GuiText {
public:
    static float LineHeight(const Gui::Style& style) { return std::round(style.fontSize * 1.25f); }
    static std::string Plain(std::string_view text); // its beginning, without tags

    // Without a width in its style it wraps at the end of the room.
    GuiText(std::string_view text, const Gui::Style& style, Ref<Sprite> icon, Vector2 padding, float room);

    Vector2 Box() const; // that it asks for
    void Draw(const Rect& box) const;

private:
    float IconWidth() const;
    Vector2 Size() const;
    // Goes through the text word by word and answers with its size. With an origin it draws the words too.
    Vector2 Write(std::optional<Vector2> origin) const;

    std::string_view m_text;
    const Gui::Style& m_style;
    Ref<Sprite> m_icon;
    Vector2 m_padding;
    float m_textWidth;
    mutable std::optional<Vector2> m_size; // measured only if somebody needs it
};

}

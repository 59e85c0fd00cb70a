#pragma once
#include "engine/base/Asset.h"
#include "engine/ui/Align.h"

namespace engine {

namespace Gui {

// The colours of the developer screens.
namespace Palette {
inline constexpr Colour ground{0.085f, 0.07f, 0.2f}, raised{0.15f, 0.125f, 0.33f}, control{0.25f, 0.21f, 0.53f};
inline constexpr Colour accent{0.42f, 0.3f, 0.92f}, on{0.07f, 0.81f, 0.77f};
inline constexpr Colour text{1, 0.98f, 0.93f}, faint{0.68f, 0.65f, 0.86f};
}

struct Style {
    Style WithWidth(float width) const {
        Style style = *this;
        style.size.x = width;
        return style;
    }

    float fontSize = 15;
    bool wrap = false;
    Colour colour = Palette::text;
    Align align = Align::Left;
    Vector2 size;                     // a width or height of 0 means: as large as the content
    std::optional<Colour> background; // replaces the usual background of buttons and boxes
    bool tags = true;                 // <b> and <color=...> are read as tags

    DESCRIBE(Style, void, fontSize, wrap, colour, align, size, background, tags)
};

}

// The default styles of all controls, and further styles with names.
class GuiSkin final : public Asset {
public:
    struct NamedStyle : Gui::Style {
        std::string name;

        DESCRIBE(NamedStyle, Gui::Style, name)
    };

    Gui::Style& Named(std::string_view name); // throws if there is no such style

    Gui::Style label, button{.align = Align::Centre}, box{.wrap = true};
    Gui::Style horizontalSlider, horizontalSliderThumb; // only their sizes are used
    std::vector<NamedStyle> customStyles;

    DESCRIBE(GuiSkin, Asset, label, button, box, horizontalSlider, horizontalSliderThumb, customStyles)
};

}

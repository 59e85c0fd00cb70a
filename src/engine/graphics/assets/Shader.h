#pragma once
#include "engine/base/Enumeration.h"
#include "engine/graphics/assets/ShaderValues.h"

namespace engine {

// The built-in ways to draw. Vertex colours and "_Color" multiply the picture in all of them; an outline has "_Color"
// alone.
ENUMERATION(Shader, None, Lit, LitTransparent, Underwater, UnderwaterTransparent, Unlit, Transparent, Additive,
            Scrolling, Interface, InterfaceAdditive, Skydome, SkyGradient, Water, Outline)

namespace DrawQueue {
inline constexpr int solid = 2000, transparent = 3000;
}

// What a shader does, as a row of a table.
struct ShaderTraits {
    enum class Program : std::uint8_t { Lit, Unlit, Scrolling, Interface, Skydome, SkyGradient, Water, Outline };
    enum class Blend : std::uint8_t { Solid, Alpha, Additive };
    struct Property {
        enum class Kind : std::uint8_t { Float, Colour, Texture };
        std::string_view name;
        Kind kind;
        Vector4 byDefault = wholeTexture;
        PropertyId id{name};
    };

    static const ShaderTraits& Of(Shader shader);
    const Property* FindProperty(PropertyId id) const;
    // Lit things are bodies: also while they fade, their front hides their own parts behind it.
    bool WritesDepth() const { return blend == Blend::Solid || program == Program::Lit; }

    Program program;
    Blend blend;
    std::span<const Property> properties;
    bool twoSided = false;
    bool insideOut = false; // only the far side of a body is drawn
};

}

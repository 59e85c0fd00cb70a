#pragma once
#include "engine/base/Enumeration.h"
#include "engine/graphics/assets/ShaderValues.h"

namespace engine {

// The built-in shaders. All of them multiply the texture by the vertex colours and "_Color", except Outline, which uses
// only "_Color".
ENUMERATION(Shader, None, Lit, LitTransparent, Underwater, UnderwaterTransparent, Unlit, Transparent, Additive,
            Scrolling, Interface, InterfaceAdditive, Skydome, SkyGradient, Water, Outline)

namespace DrawQueue {
inline constexpr int solid = 2000, transparent = 3000;
}

// The properties of a shader and how it draws: one row of the table of shaders.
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
    // Lit shaders write depth even for transparent objects: otherwise an object's back would show through its front.
    bool WritesDepth() const { return blend == Blend::Solid || program == Program::Lit; }

    Program program;
    Blend blend;
    std::span<const Property> properties;
    bool twoSided = false;
    bool insideOut = false; // draws only the faces that point away from the camera
};

}

#include "engine/graphics/assets/Shader.h"
#include <algorithm>

namespace engine {
namespace {

using Property = ShaderTraits::Property;
using Kind = Property::Kind;
using Program = ShaderTraits::Program;
using Blend = ShaderTraits::Blend;

constexpr Property Number(std::string_view name, float value) { return {name, Kind::Float, {value, 0, 0, 0}}; }
constexpr Property Tint(std::string_view name, Colour value) { return {name, Kind::Colour, ToVector(value)}; }
constexpr Property Map(std::string_view name) { return {name, Kind::Texture}; }

constexpr Property mainTexture = Map("_MainTex"), colour = Tint("_Color", Colours::white);
constexpr Property tintColour = Tint("_TintColor", Colours::white), alpha = Number("_Alpha", 1);

constexpr Property lit[] = {
    mainTexture,
    colour,
    tintColour,
    alpha,
    Number("_Emission", 0),
    Number("_Grey", 0),
    Number("_Gloss", 0),
    Number("_Rim", 0),
    Tint("_RimColor", Colours::white),
};
constexpr Property underwater[] = {mainTexture, colour, Number("_UnderWaterLight", 1)};
constexpr Property unlit[] = {mainTexture, colour, tintColour, alpha};
constexpr Property scrolling[] = {mainTexture, colour, Map("_SecondTex")};
constexpr Property interface[] = {mainTexture, colour};
constexpr Property skydome[] = {mainTexture, colour, Map("_Texture2"), Number("_Blend", 0)};
constexpr Property skyGradient[] = {
    colour,
    Tint("_TopColor", {0.08f, 0.52f, 0.95f}),
    Tint("_HorizonColor", {0.75f, 0.92f, 1}),
    Tint("_GroundColor", {0.45f, 0.75f, 0.92f}),
    Number("_SunGlow", 1),
};
constexpr Property water[] = {
    colour,
    Tint("_SurfaceColor", {0.05f, 0.66f, 0.9f}),
    Map("_ReflectiveColorSimple"),
    Map("_ReflectiveColorSimpleTo"),
    Number("_ReflectiveColorBlendState", 0),
    Tint("_RefrColor", {0.85f, 0.85f, 0.85f}),
    Number("_ReflBrightness", 1.1f),
    Tint("_HorizonColor", {0.62f, 0.9f, 1}),
    Number("_WaveSize", 5),
    Number("_Sparkle", 1),
};
constexpr Property outline[] = {colour, Number("_Width", 0.005f)};

// One row for each Shader, in the order of the enumeration. Shader::None draws like Shader::Lit.
constexpr ShaderTraits shaders[] = {
    {Program::Lit, Blend::Solid, lit},
    {Program::Lit, Blend::Solid, lit},
    {Program::Lit, Blend::Alpha, lit},
    {Program::Lit, Blend::Solid, underwater},
    {Program::Lit, Blend::Alpha, underwater},
    {Program::Unlit, Blend::Solid, unlit},
    {Program::Unlit, Blend::Alpha, unlit, true},
    {Program::Unlit, Blend::Additive, unlit, true},
    {Program::Scrolling, Blend::Alpha, scrolling, true},
    {Program::Interface, Blend::Alpha, interface, true},
    {Program::Interface, Blend::Additive, interface, true},
    {Program::Skydome, Blend::Solid, skydome, true},
    {Program::SkyGradient, Blend::Solid, skyGradient, true},
    {Program::Water, Blend::Solid, water, true},
    {.program = Program::Outline, .blend = Blend::Solid, .properties = outline, .insideOut = true},
};
static_assert(std::size(shaders) == std::size_t(Shader::Outline) + 1);

}

const ShaderTraits& ShaderTraits::Of(Shader shader) {
    return shaders[std::size_t(shader) < std::size(shaders) ? std::size_t(shader) : 0];
}

const ShaderTraits::Property* ShaderTraits::FindProperty(PropertyId id) const {
    const auto found = std::ranges::find(properties, id, &Property::id);
    return found == properties.end() ? nullptr : &*found;
}

}

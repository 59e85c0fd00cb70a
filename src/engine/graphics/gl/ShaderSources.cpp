#include "engine/graphics/gl/ShaderSources.h"
#include <fmt/format.h>

// The shaders calculate as much as possible for each vertex, not for each pixel: the game must also be fast without a
// graphics card.
// Each shader property is a vec4. It holds a number in its first component, or the scale and offset of a texture.
namespace engine {
namespace {

constexpr std::string_view common = R"(
layout(std140) uniform Pass {
    mat4 viewProjection;
    vec4 eye, forward, ambient, toLight[3], lightColour[3], fogColour, fog;
};
PASSED vec4 colour;
PASSED vec2 uv;
PASSED float fogLine;
)";

constexpr std::string_view vertexCommon = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 coordinates;
layout(location = 3) in vec4 vertexColour;
layout(location = 4) in vec4 rowX;
layout(location = 5) in vec4 rowY;
layout(location = 6) in vec4 rowZ;
layout(location = 7) in vec4 instanceColour;
uniform bool overScreen;

// Every vertex shader calls this function. Sets the built-in outputs, and returns the position in the world.
vec3 Place() {
    vec4 local = vec4(position, 1.0);
    vec3 world = vec3(dot(rowX, local), dot(rowY, local), dot(rowZ, local));
    gl_Position = overScreen ? vec4(world.xy * 2.0 - 1.0, 0.0, 1.0) : viewProjection * vec4(world, 1.0);
    fogLine = overScreen ? 1.0 : dot(world - eye.xyz, forward.xyz) * fog.x + fog.y;
    colour = vertexColour * instanceColour;
#ifdef HAS_TintColor
    colour *= _TintColor;
    colour.a *= _Alpha.x;
#endif
#ifdef HAS_MainTex
    uv = coordinates * _MainTex.xy + _MainTex.zw;
#endif
    return world;
}

vec3 WorldNormal() {
    // The cofactors keep normals upright under uneven scale.
    vec3 x = cross(rowY.xyz, rowZ.xyz), y = cross(rowZ.xyz, rowX.xyz), z = cross(rowX.xyz, rowY.xyz);
    vec3 turned = vec3(dot(x, normal), dot(y, normal), dot(z, normal)) * sign(dot(x, rowX.xyz));
    return turned * inversesqrt(max(dot(turned, turned), 1e-30));
}
)";

constexpr std::string_view pixelCommon = R"(
out vec4 pixel;

#if TEXTURED
#define PICTURE(name, at) texture(name, at)
#else
#define PICTURE(name, at) vec4(1.0)
#endif

void Finish(vec4 own) {
#if SOLID
    own.a = 1.0;
#endif
    pixel = own;
}

void FinishInFog(vec4 own) {
    float share = clamp(fog.z > 0.5 ? exp2(fogLine) : fogLine, 0.0, 1.0);
#if ADDITIVE
    Finish(vec4(own.rgb, own.a * share));
#else
    Finish(vec4(mix(fogColour.rgb, own.rgb, share), own.a));
#endif
}
)";

struct Source {
    std::string_view passed, vertex, pixel;
};

constexpr Source lit{"PASSED vec3 shine;", R"(
void main() {
    vec3 world = Place(), outwards = WorldNormal(), light = ambient.rgb;
    for (int i = 0; i < 3; ++i) light += lightColour[i].rgb * max(dot(outwards, toLight[i].xyz), 0.0);
    if (outwards == vec3(0.0)) light = vec3(1.0); // a vertex without a normal shines by itself
    shine = vec3(0.0);
#ifdef HAS_UnderWaterLight
    light *= _UnderWaterLight.x;
#else
    light += _Emission.x;
    float grey = dot(colour.rgb, vec3(0.3, 0.59, 0.11));
    colour.rgb = mix(colour.rgb, vec3(grey), _Grey.x);
    vec3 toEye = forward.w > 0.5 ? normalize(eye.xyz - world) : -forward.xyz;
    float edge = 1.0 - abs(dot(outwards, toEye));
    float glint = max(dot(reflect(-toEye, outwards), toLight[0].xyz), 0.0);
    glint *= glint;
    glint *= glint;
    shine = _RimColor.rgb * (_Rim.x * edge * edge * edge) + lightColour[0].rgb * (_Gloss.x * glint * glint);
#endif
    colour.rgb *= light;
#if !TEXTURED
    colour.rgb += shine;
#endif
}
)",
                     R"(
void main() {
#if TEXTURED
    vec4 own = colour * texture(_MainTexPicture, uv) + vec4(shine, 0.0);
#else
    vec4 own = colour;
#endif
    FinishInFog(min(own, 1.0));
}
)"};

constexpr std::string_view plainVertex = "void main() { Place(); }";

constexpr Source unlit{"", plainVertex, "void main() { FinishInFog(colour * PICTURE(_MainTexPicture, uv)); }"};

constexpr Source scrolling{"PASSED vec2 secondUv;", R"(
void main() {
    Place();
    secondUv = coordinates * _SecondTex.xy + _SecondTex.zw;
}
)",
                           R"(
void main() {
    vec4 under = PICTURE(_MainTexPicture, uv), over = PICTURE(_SecondTexPicture, secondUv);
    float cover = over.a + under.a * (1.0 - over.a);
    FinishInFog(colour * vec4(mix(under.rgb, over.rgb, over.a / max(cover, 0.001)), cover));
}
)"};

constexpr Source interface{"", plainVertex, R"(
void main() {
#if TEXTURED
    Finish(colour * texture(_MainTexPicture, uv, -0.5)); // stays with the sharper copy down to half its size
#else
    Finish(colour);
#endif
}
)"};

// The shader of the sky dome, which lies in front of the sky gradient. The dome is visible even beyond the camera's far
// plane.
constexpr Source skydome{
    "", R"(
void main() {
    Place();
    gl_Position.z = min(gl_Position.z, gl_Position.w * 0.99999);
}
)",
    "void main() { Finish(colour * mix(PICTURE(_MainTexPicture, uv), PICTURE(_Texture2Picture, uv), _Blend.x)); }"};

constexpr Source skyGradient{"PASSED vec3 way;", R"(
void main() {
    way = Place() - eye.xyz;
    gl_Position.z = gl_Position.w * 0.999999;
}
)",
                             R"(
void main() {
    vec3 direction = normalize(way);
    float nearness = max(1.0 - abs(direction.y) * 1.4, 0.0);
    vec3 sky = mix(direction.y > 0.0 ? _TopColor.rgb : _GroundColor.rgb, _HorizonColor.rgb,
                   nearness * nearness * nearness);
    float offSun = 1.0 - dot(direction, toLight[0].xyz);
    float glow = 0.003 / (offSun + 0.002) + 0.2 * max(1.0 - offSun * 3.0, 0.0) * max(1.0 - offSun * 3.0, 0.0);
    Finish(vec4(colour.rgb * sky + lightColour[0].rgb * (glow * _SunGlow.x), 1.0));
}
)"};

constexpr Source water{"PASSED vec3 toEye;\nPASSED vec3 onScreen;", R"(
void main() {
    vec3 world = Place();
    toEye = eye.xyz - world;
    onScreen = vec3((gl_Position.xy + gl_Position.w) * 0.5, gl_Position.w);
    uv = (world.xz - vec2(rowX.w, rowZ.w)) / _WaveSize.x; // the waves move along with the object
}
)",
                       R"(
uniform sampler2D mirroredPicture, sunkenPicture;

// Nearly a cosine with a period of 1, for a fraction of its price.
vec2 Wave(vec2 phase) {
    vec2 ramp = abs(fract(phase) * 2.0 - 1.0);
    return ramp * ramp * (6.0 - 4.0 * ramp) - 1.0;
}

void main() {
    float range = length(toEye), facing = abs(toEye.y) / range;
    float detail = clamp(facing * _WaveSize.x * 70.0 / range - 0.1, 0.0, 1.0); // far waves would flicker

    // A slow swell bends two crossing rows of ripples. Where these cancel out, a net of light lines wanders.
    vec2 swell = Wave(uv * mat2(0.23, 0.31, -0.37, 0.17) + eye.w * vec2(0.07, 0.05));
    vec2 ripple = Wave(uv * mat2(0.35, 1.21, -0.93, 0.61) + swell.yx * 0.33 + eye.w * vec2(0.19, -0.13));
    vec2 shiver = Wave(uv * mat2(2.3, 3.7, -2.9, 3.1) + ripple.yx * 0.3 + eye.w * vec2(-0.47, 0.61));
    vec2 slope = (ripple * 0.7 + swell * 0.4 + shiver * (0.45 * detail)) * detail;
    float offCrest = abs(ripple.x + ripple.y * 0.8 + swell.x * 0.3 + shiver.x * 0.1) - swell.y * 0.12;
    float crest = 1.0 - smoothstep(0.04, 0.16, offCrest);

#if TEXTURED
    vec3 surface = mix(texture(_ReflectiveColorSimplePicture, vec2(facing)).rgb,
                       texture(_ReflectiveColorSimpleToPicture, vec2(facing)).rgb, _ReflectiveColorBlendState.x);
#else
    vec3 surface = _SurfaceColor.rgb;
#endif
    surface *= colour.rgb;
    vec3 above = surface, below = surface;
#if MIRRORS
    vec2 seenAt = onScreen.xy / onScreen.z + slope * 0.012;
    vec4 mirrored = texture(mirroredPicture, seenAt);
    above = surface * (1.0 - mirrored.a * 0.7) + mirrored.rgb * 0.7;
#endif
#if SEES_THROUGH
    vec4 sunken = texture(sunkenPicture, seenAt);
    below = surface * (1.0 - sunken.a * 0.45) + sunken.rgb * 0.45;
#endif

    float flatness = clamp(1.0 - facing + slope.x * 0.09, 0.0, 1.0);
    vec3 own = mix(below * _RefrColor.rgb, above * _ReflBrightness.x, flatness * flatness);
    own = mix(own, _HorizonColor.rgb, crest * detail * 0.5 * _Sparkle.x);
    float distant = max(1.0 - facing * 6.0, 0.0);
    own = mix(own, _HorizonColor.rgb, distant * distant * distant);

    vec3 bounce = normalize(vec3(slope.x, 0.0, slope.y) * 0.3 + toEye * vec3(-1.0, 1.0, -1.0) / range);
    float glint = smoothstep(0.995, 0.998, dot(bounce, toLight[0].xyz)) * _Sparkle.x;
    own += (1.0 - own) * min(lightColour[0].rgb * (glint * 1.5), 1.0);
    FinishInFog(vec4(min(toEye.y < 0.0 ? own * _RefrColor.rgb : own, 1.0), 1.0));
}
)"};

// The outline of an object: its back faces, drawn larger and in one colour. They are moved away from the camera, so
// that the outlines of small parts don't cover the surface around them.
constexpr Source outline{"", R"(
void main() {
    Place();
    colour = instanceColour;
    vec3 outwards = WorldNormal(), aside = outwards - forward.xyz * dot(outwards, forward.xyz);
    vec3 way = aside * inversesqrt(max(dot(aside, aside), 1e-6)) + forward.xyz;
    gl_Position += viewProjection * vec4(way * (_Width.x * gl_Position.w), 0.0);
}
)",
                         "void main() { FinishInFog(colour); }"};

// One entry for each ShaderTraits::Program, in the same order.
constexpr Source sources[] = {lit, unlit, scrolling, interface, skydome, skyGradient, water, outline};
static_assert(std::size(sources) == std::size_t(ShaderTraits::Program::Outline) + 1);

}

std::string VertexSource(ShaderTraits::Program program) {
    const Source& source = sources[std::size_t(program)];
    return fmt::format("#define PASSED out\n{}{}{}{}", common, source.passed, vertexCommon, source.vertex);
}

std::string PixelSource(ShaderTraits::Program program) {
    const Source& source = sources[std::size_t(program)];
    return fmt::format("#define PASSED in\n{}{}{}{}", common, source.passed, pixelCommon, source.pixel);
}

}

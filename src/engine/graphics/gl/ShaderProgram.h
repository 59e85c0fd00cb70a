#pragma once
#include "engine/graphics/assets/Shader.h"

namespace engine {

// A shader compiled for one Variant. For example, a variant without a texture contains no code for textures. Owned by
// the Gpu.
class ShaderProgram {
public:
    ENUMERATION(WaterPictures, None, Mirrored, MirroredAndSunken)
    struct Variant {
        Shader shader = Shader::Lit;
        bool textured = false;
        WaterPictures water = WaterPictures::None;

        auto operator<=>(const Variant&) const = default;
    };
    // A shader property that this ShaderProgram reads.
    struct Input {
        const ShaderTraits::Property* property;
        int location;    // of the uniform (a vec4) with the property's value
        int textureUnit; // -1 if the property is not a texture
    };

    static constexpr unsigned passBinding = 0, firstInstanceAttribute = 4;
    static constexpr int mirroredUnit = 0, sunkenUnit = 1;

    explicit ShaderProgram(Variant variant);

    void Use(bool overScreen) const;
    std::span<const Input> Inputs() const { return m_inputs; }

private:
    void FindInputs(const ShaderTraits& traits);

    unsigned m_program = 0;
    int m_overScreenLocation = -1;
    std::vector<Input> m_inputs;
};

}

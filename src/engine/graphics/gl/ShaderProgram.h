#pragma once
#include "engine/graphics/assets/Shader.h"

namespace engine {

// A shader compiled for one case, so that a picture that is not there costs nothing. The Gpu owns them.
class ShaderProgram {
public:
    ENUMERATION(WaterPictures, None, Mirrored, MirroredAndSunken)
    struct Variant {
        Shader shader = Shader::Lit;
        bool textured = false;
        WaterPictures water = WaterPictures::None;

        auto operator<=>(const Variant&) const = default;
    };
    // A property that this variant reads.
    struct Input {
        const ShaderTraits::Property* property;
        int location;    // of its four numbers
        int textureUnit; // -1 without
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

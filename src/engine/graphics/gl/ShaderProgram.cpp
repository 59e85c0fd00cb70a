#include "engine/graphics/gl/ShaderProgram.h"
#include "engine/base/Log.h"
#include "engine/graphics/gl/ShaderSources.h"
#include <GLES3/gl3.h>

namespace engine {
namespace {

using Kind = ShaderTraits::Property::Kind;

// Returns the definitions that the shader sources need: the variant's switches, and a uniform for each property.
std::string Preamble(ShaderProgram::Variant variant) {
    using enum ShaderProgram::WaterPictures;
    const ShaderTraits& traits = ShaderTraits::Of(variant.shader);
    std::string text = fmt::format("#version 300 es\nprecision highp float;\n"
                                   "#define TEXTURED {:d}\n#define SOLID {:d}\n#define ADDITIVE {:d}\n"
                                   "#define MIRRORS {:d}\n#define SEES_THROUGH {:d}\n",
                                   variant.textured, traits.blend == ShaderTraits::Blend::Solid,
                                   traits.blend == ShaderTraits::Blend::Additive, variant.water != None,
                                   variant.water == MirroredAndSunken);
    for (const ShaderTraits::Property& property : traits.properties) {
        text += fmt::format("#define HAS{0}\nuniform vec4 {0};\n", property.name);
        if (property.kind == Kind::Texture) text += fmt::format("uniform sampler2D {}Picture;\n", property.name);
    }
    return text;
}

void AttachStage(GLuint program, GLenum stage, const std::string& source) {
    const GLuint shader = glCreateShader(stage);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint compiled = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &compiled);
    if (!compiled) {
        char message[1024] = {};
        glGetShaderInfoLog(shader, sizeof(message), nullptr, message);
        LogError("A shader does not compile: {}", message);
    }
    glAttachShader(program, shader);
    glDeleteShader(shader);
}

void Link(GLuint program, Shader shader) {
    glLinkProgram(program);
    GLint linked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &linked);
    if (linked) return;
    char message[1024] = {};
    glGetProgramInfoLog(program, sizeof(message), nullptr, message);
    LogError("The shader {} does not link: {}", NameOf(shader), message);
}

}

ShaderProgram::ShaderProgram(Variant variant) : m_program(glCreateProgram()) {
    const ShaderTraits& traits = ShaderTraits::Of(variant.shader);
    const std::string preamble = Preamble(variant);
    AttachStage(m_program, GL_VERTEX_SHADER, preamble + VertexSource(traits.program));
    AttachStage(m_program, GL_FRAGMENT_SHADER, preamble + PixelSource(traits.program));
    Link(m_program, variant.shader);

    glUseProgram(m_program);
    glUniformBlockBinding(m_program, glGetUniformBlockIndex(m_program, "Pass"), passBinding);
    glUniform1i(glGetUniformLocation(m_program, "mirroredPicture"), mirroredUnit);
    glUniform1i(glGetUniformLocation(m_program, "sunkenPicture"), sunkenUnit);
    m_overScreenLocation = glGetUniformLocation(m_program, "overScreen");
    FindInputs(traits);
}

void ShaderProgram::FindInputs(const ShaderTraits& traits) {
    const auto find = [&](const std::string& name) { return glGetUniformLocation(m_program, name.c_str()); };
    int nextUnit = sunkenUnit + 1;
    for (const ShaderTraits::Property& property : traits.properties) {
        const std::string name(property.name);
        const int sampler = find(name + "Picture");
        const Input input{&property, find(name), sampler < 0 ? -1 : nextUnit++};
        glUniform1i(sampler, input.textureUnit);
        if (input.location >= 0 || sampler >= 0) m_inputs.push_back(input);
    }
}

void ShaderProgram::Use(bool overScreen) const {
    glUseProgram(m_program);
    glUniform1i(m_overScreenLocation, overScreen);
}

}

#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Shader.h"
#include <optional>

// Changes the shader of a shared material, then destroys its own object. The material is taken from the object's first
// Image.
class ReplaceUIShaders : public Component {
protected:
    void OnStart() override;

private:
    std::optional<Shader> m_optimisedUIImageShader;

    DESCRIBE(ReplaceUIShaders, Component, m_optimisedUIImageShader)
};

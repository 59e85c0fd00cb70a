#pragma once
#include "core/Engine.h"
#include "engine/graphics/assets/Shader.h"

#include <optional>

// Gives the material of the first image below it another shader, and then destroys its own object.
class ReplaceUIShaders : public Component {
protected:
    void OnStart() override;

private:
    std::optional<Shader> m_optimisedUIImageShader;

    DESCRIBE(ReplaceUIShaders, Component, m_optimisedUIImageShader)
};

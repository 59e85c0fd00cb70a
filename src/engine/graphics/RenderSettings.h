#pragma once
#include "engine/graphics/assets/Material.h"
#include "engine/scene/Component.h"

namespace engine {

ENUMERATION(FogMode, Linear = 1, Exponential = 2)

// Ambient light, fog and sky of all scenes. The World has one RenderSettings: get it with Shared<RenderSettings>().
struct RenderSettings {
    Colour ambient{0.55f, 0.58f, 0.66f};
    bool fog = false;
    FogMode fogMode = FogMode::Exponential;
    Colour fogColour{0.75f, 0.9f, 1};
    float fogDensity = 0.002f, fogStart = 1000, fogEnd = 1000;
    Ref<Material> sky;

    DESCRIBE(RenderSettings, void, ambient, fog, fogMode, fogColour, fogDensity, fogStart, fogEnd, sky)
};

// Returns the scene's resolution relative to the screen: 0.5 draws half the width and height. Screen coordinates stay
// the same.
float SceneResolutionScale();
void SetSceneResolutionScale(float share);

// Gives a scene its own render settings. They replace the current ones whenever this component is enabled.
class Atmosphere : public Component {
protected:
    void OnEnable() override;

private:
    RenderSettings m_settings;

    DESCRIBE(Atmosphere, Component, m_settings)
};

}

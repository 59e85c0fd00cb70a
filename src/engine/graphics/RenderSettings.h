#pragma once
#include "engine/graphics/assets/Material.h"
#include "engine/scene/Component.h"

namespace engine {

ENUMERATION(FogMode, Linear = 1, Exponential = 2)

// Ambient light, fog and sky of the whole scene. One for the world: Shared<RenderSettings>().
struct RenderSettings {
    Colour ambient{0.55f, 0.58f, 0.66f};
    bool fog = false;
    FogMode fogMode = FogMode::Exponential;
    Colour fogColour{0.75f, 0.9f, 1};
    float fogDensity = 0.002f, fogStart = 1000, fogEnd = 1000;
    Ref<Material> sky;

    DESCRIBE(RenderSettings, void, ambient, fog, fogMode, fogColour, fogDensity, fogStart, fogEnd, sky)
};

// The share of the screen's width and height at which the scene is drawn. It changes no screen point.
float SceneResolutionScale();
void SetSceneResolutionScale(float share);

// Lets a scene bring its own render settings: they are put in place whenever it is switched on.
class Atmosphere : public Component {
protected:
    void OnEnable() override;

private:
    RenderSettings m_settings;

    DESCRIBE(Atmosphere, Component, m_settings)
};

}

#include "run/environment/HideTrack.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/renderers/Water.h"
#include "engine/scene/WorldSettings.h"

namespace {

LayerMask WithLayers(LayerMask mask, std::initializer_list<std::string_view> layers, bool has) {
    for (const std::string_view layer : layers) mask.Set(LayerNamed(layer), has);
    return mask;
}

}

void HideTrack(bool hide) {
    if (const Ref<Camera> camera = Camera::Main())
        camera->SetCullingMask(WithLayers(
            camera->CullingMask(),
            {"Trackpieces", "Track Collision", "Powerup Collision", "shoreline", "Enemies", "Obstacles", "Reflect"},
            !hide));
    const Ref<Object> surface = Scene::FindByTag("WaterTopMap");
    if (const Ref<Water> water = surface ? surface->Find<Water>() : nullptr)
        water->SetReflectedLayers(WithLayers(water->ReflectedLayers(), {"Track Collision", "Reflect"}, !hide));
}

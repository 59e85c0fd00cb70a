#include "engine/graphics/RenderSettings.h"
#include "engine/base/Shared.h"

namespace engine {
namespace {

struct SceneResolution {
    float share = 1;
};

}

REGISTER_TYPE(Atmosphere);

float SceneResolutionScale() { return Shared<SceneResolution>().share; }

void SetSceneResolutionScale(float share) { Shared<SceneResolution>().share = share > 0 ? std::min(share, 1.0f) : 1; }

void Atmosphere::OnEnable() { Shared<RenderSettings>() = m_settings; }

}

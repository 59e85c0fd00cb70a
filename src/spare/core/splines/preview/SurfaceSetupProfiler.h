#pragma once
#include "core/config/SystemConfigurationAsset.h"
#include "core/splines/ISurface.h"
#include "engine/scene/Scene.h"

namespace Quovell {

// Settings of the spline library. There are none yet.
class QVSplinesConfiguration : public SystemConfigurationAsset {
public:
    void Validate() override {}
    DESCRIBE(QVSplinesConfiguration, SystemConfigurationAsset)
};

// Logs a warning for surfaces that are loaded but inactive.
namespace SurfaceSetupProfiler {

template <class T> std::vector<Ref<T>> FindObjectsOfTypeInActiveScene(bool includeInactive) {
    std::vector<Ref<T>> found;
    for (const Ref<Object>& root : Scene::ActiveScene().Roots())
        for (const Ref<T>& one : root->FindAllBelow<T>(Include::Inactive))
            if (includeInactive || one.template As<Component>()->Active()) found.push_back(one);
    return found;
}

void CheckForHiddenAndInactiveSurfaces(std::span<const Ref<ISurface>> surfaces, bool logSurfaceName);

}

// In development builds, logs a warning if the scene contains inactive surfaces.
class StandaloneAutoProfiler : public Component {
protected:
    void OnStart() override;
    DESCRIBE(StandaloneAutoProfiler, Component)
};

}

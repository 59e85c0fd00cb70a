/*
 * Counts the inactive surfaces of the active scene when a StandaloneAutoProfiler starts in a
 * development build, and logs one warning with the total.
 */
#include "spare/core/splines/preview/SurfaceSetupProfiler.h"
#include "core/logging/QVDebug.h"

namespace Quovell {

REGISTER_TYPE(QVSplinesConfiguration);
REGISTER_TYPE(StandaloneAutoProfiler);

void SurfaceSetupProfiler::CheckForHiddenAndInactiveSurfaces(std::span<const Ref<ISurface>> surfaces,
                                                             bool logSurfaceName) {
    int inactive = 0;
    for (const Ref<ISurface>& surface : surfaces) {
        // A surface that is no Component has no active state to test, so it is not counted.
        const Ref<Component> component = surface.As<Component>();
        if (!component || component->Active()) continue;
        ++inactive;
        if (logSurfaceName) LogWarning("[SurfaceSetupProfiler] '{}' ISurface is inactive.", component->Name());
    }
    if (inactive > 0) LogWarning("[SurfaceSetupProfiler] Total inactive ISurface: {0}.", inactive);
}

void StandaloneAutoProfiler::OnStart() {
    if (!QVDebug::IsDevelopmentBuild()) return;
    // Without the inactive ones, the list would hold nothing for the check to count.
    const auto surfaces = SurfaceSetupProfiler::FindObjectsOfTypeInActiveScene<ISurface>(/*includeInactive=*/true);
    SurfaceSetupProfiler::CheckForHiddenAndInactiveSurfaces(surfaces, /*logSurfaceName=*/false);
}

}

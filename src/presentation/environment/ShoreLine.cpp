#include "presentation/environment/ShoreLine.h"
#include "engine/scene/WorldSettings.h"
#include "services/platform/FeatureSupport.h"

REGISTER_TYPE(ShoreLine);

void ShoreLine::OnStart() {
    GetObject().SetLayer(LayerNamed("shoreline"));
    if (!FeatureSupport::IsSupported("Shore Line")) GetObject().Destroy();
}

#include "run/environment/ShoreLine.h"
#include "engine/scene/WorldSettings.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(ShoreLine);

void ShoreLine::OnStart() {
    GetObject().SetLayer(LayerNamed("shoreline"));
    if (!FeatureSupport::IsSupported("Shore Line")) GetObject().Destroy();
}

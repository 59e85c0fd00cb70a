#include "shell/device/DeviceComponents.h"
#include "engine/device/Device.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(FeatureGuard);
REGISTER_TYPE(KeyboardGuard);

void FeatureGuard::OnStart() {
    if (!FeatureSupport::IsSupported(m_featureToGuard)) GetObject().Destroy();
}

void KeyboardGuard::OnCreate() {
    if (!Device::desktop()) GetObject().Destroy();
}

#include "shell/device/DeviceComponents.h"

#include "engine/device/Device.h"
#include "shell/device/FeatureSupport.h"

REGISTER_TYPE(FeatureGuard);
REGISTER_TYPE(KeyboardGuard);
REGISTER_TYPE(ExecuteOn_SetActiveObjects);
REGISTER_TYPE(ShopRingSectionVisibility);
REGISTER_TYPE(DeviceEmulation);
REGISTER_TYPE(PerformanceThrottle);
REGISTER_TYPE(StatusBarSetup);

void FeatureGuard::OnStart() {
    if (!FeatureSupport::IsSupported(m_featureToGuard)) GetObject().Destroy();
}

void KeyboardGuard::OnCreate() {
    if (!Device::desktop()) GetObject().Destroy();
}

void ExecuteOn_SetActiveObjects::SetObjectsActive(bool active) {
    for (const Ref<Object> object : m_gameObjects)
        if (object) object->SetActive(active);
}

void ShopRingSectionVisibility::Show(bool shown) {
    if (m_gameObjectToDisable) m_gameObjectToDisable->SetActive(shown);
}

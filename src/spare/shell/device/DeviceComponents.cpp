/*
 * Switches scene objects on or off for bindings and registers the component types declared in the
 * header.
 */
#include "spare/shell/device/DeviceComponents.h"

REGISTER_TYPE(ExecuteOn_SetActiveObjects);
REGISTER_TYPE(ShopRingSectionVisibility);
REGISTER_TYPE(DeviceEmulation);
REGISTER_TYPE(PerformanceThrottle);
REGISTER_TYPE(StatusBarSetup);

void ExecuteOn_SetActiveObjects::SetObjectsActive(bool active) {
    // Empty references in the list are skipped, so the remaining objects still switch.
    for (const Ref<Object> object : m_gameObjects)
        if (object) object->SetActive(active);
}

void ShopRingSectionVisibility::Show(bool shown) {
    if (m_gameObjectToDisable) m_gameObjectToDisable->SetActive(shown);
}

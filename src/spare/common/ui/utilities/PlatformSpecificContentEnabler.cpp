/*
 * Goes through the overrides once, when the component is created, and activates the objects of
 * those that match.
 */
#include "spare/common/ui/utilities/PlatformSpecificContentEnabler.h"

REGISTER_TYPE(PlatformSpecificContentEnabler);

void PlatformSpecificContentEnabler::OnCreate() {
    bool replaced = false;
    for (const Override& content : m_objectActivationList) {
        if (content.m_platform != GetPlatform()) continue;
        // A matching override counts even if its object list is empty, so the default object is
        // then deactivated too.
        replaced = true;
        for (const Ref<Object>& object : content.m_objectToActivateList) object->SetActive(true);
    }
    if (m_defaultObject) m_defaultObject->SetActive(!replaced);
}

#pragma once
#include "core/Engine.h"
#include <vector>

// Activates the objects that are meant for this platform's app store, or a default object if there are none.
class PlatformSpecificContentEnabler : public Component {
public:
    ENUMERATION(Platforms, defaultPlatform, windowsStore, windowsPhone, google, ios, amazon)

    static constexpr Platforms GetPlatform() { return Platforms::google; }

protected:
    void OnCreate() override;

private:
    struct Override {
        Platforms m_platform = Platforms::defaultPlatform;
        std::vector<Ref<Object>> m_objectToActivateList;

        DESCRIBE(Override, void, m_platform, m_objectToActivateList)
    };

    Ref<Object> m_defaultObject;
    std::vector<Override> m_objectActivationList;

    DESCRIBE(PlatformSpecificContentEnabler, Component, m_defaultObject, m_objectActivationList)
};

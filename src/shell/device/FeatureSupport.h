#pragma once
#include "core/systems/HasInstance.h"
#include "shell/device/SupportedDevices.h"

// Tells whether this device may use a feature, such as "Enemy Shadow". Features that the content files don't list are
// not supported. Lives in the global scene.
class FeatureSupport : public Component, public HasInstance<FeatureSupport> {
public:
    static bool IsSupported(std::string_view id); // upper and lower case don't matter
    static bool IsLowEndDevice() {
        return SupportedDevices::getAndroidDevicePower() == SupportedDevices::android::ultraLowEnd;
    }
    static constexpr bool IsMetalDevice() { return false; } // the game draws with OpenGL

protected:
    void OnCreate() override;

private:
    std::vector<SupportedDevices::Support> m_supportedFeatureList;
    // Maps the hash of a feature's id to true if this device supports the feature.
    std::unordered_map<std::uint32_t, bool> m_cachedResponses;

    DESCRIBE(FeatureSupport, Component, m_supportedFeatureList)
};

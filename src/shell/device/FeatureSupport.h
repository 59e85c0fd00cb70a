#pragma once
#include "core/systems/HasInstance.h"
#include "shell/device/SupportedDevices.h"

// Tells whether this device's tier may use a feature, such as "Enemy Shadow" or an optional scene. Lives in the global
// scene, whose table it reads; without it, or without an entry, nothing is supported.
class FeatureSupport : public Component, public HasInstance<FeatureSupport> {
public:
    static bool IsSupported(std::string_view id); // whatever its letter case
    static bool IsLowEndDevice() {
        return SupportedDevices::getAndroidDevicePower() == SupportedDevices::android::ultraLowEnd;
    }
    static constexpr bool IsMetalDevice() { return false; } // it draws with OpenGL

protected:
    void OnCreate() override;

private:
    std::vector<SupportedDevices::Support> m_supportedFeatureList; // authored
    std::unordered_map<std::uint32_t, bool> m_cachedResponses;     // by the hash of the id

    DESCRIBE(FeatureSupport, Component, m_supportedFeatureList)
};

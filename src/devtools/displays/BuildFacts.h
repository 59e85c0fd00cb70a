#pragma once
#include "core/Engine.h"

// Each holds one line about the build or the device, from its start on.

class BundleIdentifier : public Component {
    void OnStart() override;

    std::string m_BundleIdentifier;

    DESCRIBE(BundleIdentifier, Component, m_BundleIdentifier)
};

class BundleVersion : public Component {
    void OnStart() override;

    std::string m_BundleVersion;

    DESCRIBE(BundleVersion, Component, m_BundleVersion)
};

// Empty on this platform.
class IOSBuildType : public Component {
    std::string m_iOSBuildType;

    DESCRIBE(IOSBuildType, Component, m_iOSBuildType)
};

class DebugDeviceProfile : public Component {
public:
    static std::string GetQualitySettingsName();

private:
    void OnStart() override { m_DebugDeviceProfile = GetQualitySettingsName(); }

    std::string m_DebugDeviceProfile;

    DESCRIBE(DebugDeviceProfile, Component, m_DebugDeviceProfile)
};

#pragma once
#include "core/Engine.h"

// The components in this file show one line of text each, about the build or the device.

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

// Always shows an empty text, because the game does not run on iOS.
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

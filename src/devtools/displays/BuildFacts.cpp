#include "devtools/displays/BuildFacts.h"
#include "common/VersionIdentifiers.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"

REGISTER_TYPE(BundleIdentifier);
REGISTER_TYPE(BundleVersion);
REGISTER_TYPE(IOSBuildType);
REGISTER_TYPE(DebugDeviceProfile);

void BundleIdentifier::OnStart() { m_BundleIdentifier = "Bundle: " + Device::packageName(); }

void BundleVersion::OnStart() {
    m_BundleVersion = fmt::format("Vn: {} (Distribution Build)", VersionIdentifiers::BundleVersion);
}

std::string DebugDeviceProfile::GetQualitySettingsName() {
    return std::string(Screen::QualityLevels()[Screen::QualityLevel()]);
}

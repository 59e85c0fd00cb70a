/*
 * Groups the low memory and error logging settings with a separate settings asset for each
 * platform. The plain settings have defaults and are read through const accessors. The platform
 * assets are Refs that may be empty until their accessor fills them, which is why those accessors
 * are not const.
 */
#pragma once
#include "core/config/SystemConfigurationAsset.h"

namespace Quovell {

// Forward declarations are enough for the Refs below. Code that reads a platform's settings must
// include that platform's header.
class AndroidConfigurationAsset;
class MacOSConfigurationAsset;
class iOSConfigurationAsset;

// The settings of the QVCore and of the log.
class QVCoreConfigurationAsset : public SystemConfigurationAsset {
public:
    struct LowMemoryConfiguration {
        bool enabled = true;
        std::string breadcrumbMessage = "Low Memory Warning"; // no breadcrumb if empty
        float minimumLogIntervalSeconds = 5;
        bool logBreadcrumbMessageAsWarning = true;
        bool triggerResourcesUnloadAssets = true;
        DESCRIBE(LowMemoryConfiguration, void, enabled, breadcrumbMessage, minimumLogIntervalSeconds,
                 logBreadcrumbMessageAsWarning, triggerResourcesUnloadAssets)
    };

    const LowMemoryConfiguration& LowMemoryConfig() const { return m_lowMemoryConfiguration; }
    bool AllowErrorLoggingInDistribution() const { return m_allowErrorLoggingInDistribution; }
    // Creates an asset with default values if the content files set none.
    AndroidConfigurationAsset& AndroidConfig();
    iOSConfigurationAsset& iOSConfig();
    MacOSConfigurationAsset& macOSConfig();

    // Checks and changes nothing, so readers get each value as it was set.
    void Validate() override {}

private:
    LowMemoryConfiguration m_lowMemoryConfiguration;
    bool m_allowErrorLoggingInDistribution = true;
    // The Ref behind AndroidConfig(), despite its different name.
    Ref<AndroidConfigurationAsset> m_gradleConfigurationAsset;
    Ref<iOSConfigurationAsset> m_iOSConfigurationAsset;
    Ref<MacOSConfigurationAsset> m_macOSConfigurationAsset;

    DESCRIBE(QVCoreConfigurationAsset, SystemConfigurationAsset, m_lowMemoryConfiguration,
             m_allowErrorLoggingInDistribution, m_gradleConfigurationAsset, m_iOSConfigurationAsset,
             m_macOSConfigurationAsset)
};

}

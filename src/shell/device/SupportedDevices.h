#pragma once
#include "core/Engine.h"

// Sorts the device into one of five tiers by its model, memory, processors and graphics.
class SupportedDevices {
public:
    FLAG_ENUMERATION(android, unsupported = 1, ultraLowEnd = 2, lowEnd = 4, midEnd = 8, highEnd = 16)
    // Device models of another platform. The content files can list them, but they have no effect in this program.
    FLAG_ENUMERATION(iOS, iUnsupported = 1, iPhone3GS = 2, iPod3 = 4, iPad1 = 8, iPhone4 = 16, iPod4 = 32, iPad2 = 64,
                     iPhone4S = 128, iPad3 = 256, iPhone5 = 512, iPod5 = 1024, iPad4 = 2048, iFuture = 4096,
                     iPhoneX = 8192)

    // The device tiers on which a feature or a quality level is available.
    struct Support {
        bool CoversThisDevice() const { return HasFlag(m_androidSupport, getAndroidDevicePower()); }

        std::string m_supportID;
        android m_androidSupport{};
        iOS m_iosSupport{};
        bool m_editorSupport = true;

        DESCRIBE(Support, void, m_supportID, m_androidSupport, m_iosSupport, m_editorSupport)
    };

    static android getAndroidDevicePower() { return Shared<SupportedDevices>().m_androidType; }

private:
    static android DetectAndroidType();

    android m_androidType = DetectAndroidType();
};

#pragma once
#include "core/Engine.h"

// Sorts the device into one of five tiers by its memory, processors and graphics.
// Stand-in: there is no list of models that belong to another tier than their figures say.
class SupportedDevices {
public:
    FLAG_ENUMERATION(android, unsupported = 1, ultraLowEnd = 2, lowEnd = 4, midEnd = 8, highEnd = 16)

    // The tiers on which a feature or a quality level applies.
    struct Support {
        bool CoversThisDevice() const { return HasFlag(m_androidSupport, getAndroidDevicePower()); }

        std::string m_supportID;
        android m_androidSupport{};

        DESCRIBE(Support, void, m_supportID, m_androidSupport)
    };

    static android getAndroidDevicePower() { return Shared<SupportedDevices>().m_androidType; }

private:
    static android DetectAndroidType();

    android m_androidType = DetectAndroidType();
};

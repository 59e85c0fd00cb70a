#pragma once
#include "services/consent/AgeRestriction.h"
#include "shell/device/SupportedDevices.h"

// Hides an object that doesn't suit the build, the store, the region or the player's age.
class ObjectMonitor : public Component {
public:
    FLAG_ENUMERATION(PlugIns, MoreGames = 1, Social = 2, Offers = 4, Videos = 8, NuvaroNetwork = 16)
    FLAG_ENUMERATION(Build, Development = 1, FinalRelease = 2, Distribution = 4, Review = 8)
    FLAG_ENUMERATION(AndroidConfigs, Amazon = 1, Google = 2, Other = 4)
    ENUMERATION(Region, Any, JapanOnly, ExcludeJapan)

    static bool CheckPlugInsAvailable(PlugIns needed);
    bool IsObjectNeeded() const;
    bool IsStoreType() const { return m_isStoreType; }

protected:
    void OnStart() override;
    void OnUpdate() override;

private:
    bool SuitsDeviceAndServices() const;

    Ref<Object> m_target; // object to hide or show; default: this component's own object, which can't be shown again
    PlugIns m_plugins{};
    Build m_buildConfigs = ~Build();
    AndroidConfigs m_androidPlatforms{};
    SupportedDevices::iOS m_iOSDevices = ~SupportedDevices::iOS();
    Region m_limitedRegion = Region::Any;
    AgeRestriction::RestrictedFeature m_ageGateRequirement = AgeRestriction::RestrictedFeature::None;
    // If true, an object that doesn't suit the build, the store, the region or the plug-ins is destroyed in OnStart. If
    // false, such an object is only hidden.
    bool m_destoryIfNotNeeded = false;
    bool m_isStoreType = false;

    DESCRIBE(ObjectMonitor, Component, m_plugins, m_buildConfigs, m_iOSDevices, m_destoryIfNotNeeded, m_target,
             m_limitedRegion, m_androidPlatforms, m_ageGateRequirement, m_isStoreType)
};

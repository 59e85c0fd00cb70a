#pragma once
#include "services/consent/AgeRestriction.h"
#include "shell/device/SupportedDevices.h"

// Shows an object only where it is wanted: by build, store, region, the plug-ins that can be used now, and the player's
// age. Its target is best a child, for a monitor that has hidden itself looks no more.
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

    // Authored
    Ref<Object> m_target; // else its own object
    PlugIns m_plugins{};
    Build m_buildConfigs = ~Build();
    AndroidConfigs m_androidPlatforms{};
    SupportedDevices::iOS m_iOSDevices = ~SupportedDevices::iOS();
    Region m_limitedRegion = Region::Any;
    AgeRestriction::RestrictedFeature m_ageGateRequirement = AgeRestriction::RestrictedFeature::None;
    bool m_destoryIfNotNeeded = false; // never for the age, which is not known at the start
    bool m_isStoreType = false;

    DESCRIBE(ObjectMonitor, Component, m_plugins, m_buildConfigs, m_iOSDevices, m_destoryIfNotNeeded, m_target,
             m_limitedRegion, m_androidPlatforms, m_ageGateRequirement, m_isStoreType)
};

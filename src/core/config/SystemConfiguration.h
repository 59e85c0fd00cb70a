#pragma once
#include "core/config/StackableData.h"
#include "core/config/SystemConfigurationAsset.h"
#include "core/systems/ISystem.h"

namespace Quovell {

class RuntimeConfiguration;

// Hands each module its settings. It registers itself at the first request and takes in what the resource
// "ActiveRuntimeConfiguration" lists.
class SystemConfiguration : public PlainSystem {
public:
    // The newest asset of exactly this class; one with the defaults, the same at every call, if there is none.
    template <std::derived_from<SystemConfigurationAsset> T> static Ref<T> GetConfig() {
        return GetConfig(T::s_type).template As<T>();
    }
    // It takes the place of earlier ones of its id, by default that of its class.
    static StackableDataHandle AddConfig(SystemConfigurationAsset& asset, std::optional<int> id = {});
    // Refuses an asset whose reader already has his settings and would never see it.
    static void AddConfigs(const RuntimeConfiguration& configuration);

    StackableData& GetStackableData() { return m_data; }

private:
    static SystemConfiguration& Started();
    static Ref<SystemConfigurationAsset> GetConfig(const Type& type);

    StackableData m_data; // of Ref<SystemConfigurationAsset>, whatever the asset's class
    std::set<int> m_handedOut;
};

}

using Quovell::SystemConfiguration;

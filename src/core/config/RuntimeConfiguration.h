#pragma once
#include "core/config/SystemConfigurationAsset.h"

namespace Quovell {

// The settings that one flavour of the game uses. Of two assets of one class the later counts.
class RuntimeConfiguration : public Asset {
public:
    std::span<const Ref<SystemConfigurationAsset>> Assets() const { return m_configurationAssets; }

private:
    std::vector<Ref<SystemConfigurationAsset>> m_configurationAssets;

    DESCRIBE(RuntimeConfiguration, Asset, m_configurationAssets)
};

// The base of an asset of which the content holds only one.
class SingleScriptableObject : public Asset {
    DESCRIBE(SingleScriptableObject, Asset)
};

// The resource that names the configuration in force.
class ActiveRuntimeConfiguration : public SingleScriptableObject {
public:
    static constexpr std::string_view FileName = "ActiveRuntimeConfiguration";

    Ref<RuntimeConfiguration> ActiveConfig() const { return m_activeConfig; }

private:
    Ref<RuntimeConfiguration> m_activeConfig;

    DESCRIBE(ActiveRuntimeConfiguration, SingleScriptableObject, m_activeConfig)
};

}

#pragma once
#include "core/config/SystemConfigurationAsset.h"

namespace Quovell {

// The settings of one variant of the game, with one asset for each module. If two assets have the same class, the later
// one is used.
class RuntimeConfiguration : public Asset {
public:
    std::span<const Ref<SystemConfigurationAsset>> Assets() const { return m_configurationAssets; }

private:
    std::vector<Ref<SystemConfigurationAsset>> m_configurationAssets;

    DESCRIBE(RuntimeConfiguration, Asset, m_configurationAssets)
};

// Base class for an asset that exists only once in the content.
class SingleScriptableObject : public Asset {
    DESCRIBE(SingleScriptableObject, Asset)
};

// The resource that says which RuntimeConfiguration is used.
class ActiveRuntimeConfiguration : public SingleScriptableObject {
public:
    static constexpr std::string_view FileName = "ActiveRuntimeConfiguration";

    Ref<RuntimeConfiguration> ActiveConfig() const { return m_activeConfig; }

private:
    Ref<RuntimeConfiguration> m_activeConfig;

    DESCRIBE(ActiveRuntimeConfiguration, SingleScriptableObject, m_activeConfig)
};

}

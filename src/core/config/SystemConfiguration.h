#pragma once
#include "core/config/StackableData.h"
#include "core/config/SystemConfigurationAsset.h"
#include "core/systems/ISystem.h"

namespace Quovell {

// Provides each module with its settings: an asset from the active RuntimeConfiguration, or an asset with default
// values.
class SystemConfiguration : public PlainSystem {
public:
    // Returns the T that AddConfig added last. Assets of subclasses are ignored. If there is no T, creates one with
    // default values.
    template <std::derived_from<SystemConfigurationAsset> T> static Ref<T> GetConfig() {
        return GetConfig(T::s_type).template As<T>();
    }
    // Adds an asset, which replaces earlier ones with the same id. By default, the id depends on the asset's class.
    static StackableDataHandle AddConfig(SystemConfigurationAsset& asset, std::optional<int> id = {});

    StackableData& GetStackableData() { return m_data; }

private:
    static SystemConfiguration& Started();
    static Ref<SystemConfigurationAsset> GetConfig(const Type& type);

    StackableData m_data; // all values are of type Ref<SystemConfigurationAsset>
};

}

using Quovell::SystemConfiguration;

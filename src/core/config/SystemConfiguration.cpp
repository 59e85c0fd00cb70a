#include "core/config/SystemConfiguration.h"
#include "core/QVCRC32.h"
#include "core/config/RuntimeConfiguration.h"
#include "core/logging/QVOutput.h"
#include "core/systems/ProcessManager.h"
#include "engine/assets/Resources.h"

namespace Quovell {

static int IdOf(const Type& type) { return QVCRC32::GenerateInt(type.ShortName()); }

SystemConfiguration& SystemConfiguration::Started() {
    if (const auto system = ProcessManager::GetSystemSafe<SystemConfiguration>()) return *system;

    ProcessManager::RegisterSystem<SystemConfiguration>();
    const auto active = Resources::Load<ActiveRuntimeConfiguration>(ActiveRuntimeConfiguration::FileName);
    if (active && active->ActiveConfig()) AddConfigs(*active->ActiveConfig());
    return *ProcessManager::GetSystem<SystemConfiguration>();
}

StackableDataHandle SystemConfiguration::AddConfig(SystemConfigurationAsset& asset, std::optional<int> id) {
    return Started().m_data.AddOverride(id.value_or(IdOf(asset.GetType())), Ref(asset));
}

void SystemConfiguration::AddConfigs(const RuntimeConfiguration& configuration) {
    for (const Ref<SystemConfigurationAsset>& asset : configuration.Assets()) {
        if (!asset)
            QVOutput::LogError("Null config asset in ActiveRuntimeConfiguration, please update or remove this entry.");
        else if (Started().m_handedOut.contains(IdOf(asset->GetType())))
            QVOutput::LogError("{} comes too late, for it has been read: list it in the {}", asset->Name(),
                               ActiveRuntimeConfiguration::FileName);
        else AddConfig(*asset);
    }
}

Ref<SystemConfigurationAsset> SystemConfiguration::GetConfig(const Type& type) {
    Started().m_handedOut.insert(IdOf(type));
    if (const auto stored = Started().m_data.Get<Ref<SystemConfigurationAsset>>(IdOf(type))) return stored;
    auto& defaults = static_cast<SystemConfigurationAsset&>(Asset::Make(type));
    AddConfig(defaults);
    return defaults;
}

}

/*
 * Keeps settings assets in a StackableData, under ids derived from their class names. Access goes
 * through Started, which registers the system and loads the active configuration on first use.
 */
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

    // Must precede the loop: AddConfig calls Started again, which would recurse if the system were
    // not registered yet.
    ProcessManager::RegisterSystem<SystemConfiguration>();
    const auto active = Resources::Load<ActiveRuntimeConfiguration>(ActiveRuntimeConfiguration::FileName);
    if (active && active->ActiveConfig()) {
        for (const Ref<SystemConfigurationAsset>& asset : active->ActiveConfig()->Assets()) {
            if (asset) AddConfig(*asset);
            else QVOutput::LogError("Null config asset in {}, please update or remove this entry.", active->FileName);
        }
    }
    return *ProcessManager::GetSystem<SystemConfiguration>();
}

StackableDataHandle SystemConfiguration::AddConfig(SystemConfigurationAsset& asset, std::optional<int> id) {
    // Stored as a reference to the base class, because GetConfig reads exactly that type from the
    // std::any.
    return Started().m_data.AddOverride(id.value_or(IdOf(asset.GetType())), Ref(asset));
}

Ref<SystemConfigurationAsset> SystemConfiguration::GetConfig(const Type& type) {
    if (const auto stored = Started().m_data.Get<Ref<SystemConfigurationAsset>>(IdOf(type))) return stored;
    auto& defaults = static_cast<SystemConfigurationAsset&>(Asset::Make(type));
    // Storing the new asset makes later calls return the same one.
    AddConfig(defaults);
    return defaults;
}

}

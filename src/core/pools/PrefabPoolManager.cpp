#include "core/pools/PrefabPoolManager.h"
#include "core/systems/ProcessManager.h"
#include "engine/device/Input.h"
#include "engine/ui/gui/Gui.h"

namespace Quovell {

REGISTER_TYPE(PrefabPoolManager);

static std::string UsageOf(const IPrefabPool& pool) {
    const int percentage = pool.MaxObjects() > 0 ? pool.UsedObjects() * 100 / pool.MaxObjects() : 0;
    return fmt::format("{} - {} - {}/{} - {}% - MaxUsed {} {}\n",
                       pool.ObjectPoolType() ? pool.ObjectPoolType()->Name() : "", pool.Name(), pool.UsedObjects(),
                       pool.MaxObjects(), percentage, pool.MaxUsedObjects(),
                       pool.HasOverflowed() ? "[Overflowed]" : "");
}

void PrefabPoolManager::OnCreate() { ProcessManager::RegisterSystem(this); }
void PrefabPoolManager::OnDestroy() { ProcessManager::UnregisterSystem(this); }

void PrefabPoolManager::RegisterPool(IPrefabPool& pool) {
    std::erase(m_pools, nullptr);
    m_pools.push_back(pool);
}

void PrefabPoolManager::UnregisterPool(IPrefabPool& pool) {
    if (const auto found = std::ranges::find(m_pools, Ref(pool)); found != m_pools.end()) m_pools.erase(found);
}

Ref<IPrefabPool> PrefabPoolManager::GetPoolByType(Ref<const PrefabPoolType> type) const {
    for (const Ref<IPrefabPool>& pool : m_pools)
        if (pool && PrefabPoolType::Same(pool->ObjectPoolType(), type)) return pool;
    return nullptr;
}

void PrefabPoolManager::OnUpdate() {
    if (Input::Pressed(KeyName::F8)) m_guiEnabled = !m_guiEnabled;

    m_info.clear();
    if (!m_guiEnabled) return;
    for (const Ref<IPrefabPool>& pool : m_pools)
        if (pool) m_info += UsageOf(*pool);
    // Not sooner: whoever is added starts the developer GUI.
    if (!std::exchange(m_drawsReport, true)) Gui::Add(*this, Bind<&PrefabPoolManager::DrawReport>(this));
}

void PrefabPoolManager::DrawReport() {
    if (!m_guiEnabled) return;
    const Gui::Panel panel("Prefab pools", m_reportPlace);
    Gui::Label(m_info, {.fontSize = 15, .wrap = true});
}

}

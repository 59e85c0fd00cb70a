#include "core/systems/SystemEntry.h"

namespace Quovell {

void SystemEntry::ThrowNull() const { throw std::logic_error(fmt::format("System '{}' is null", m_name)); }

void SystemEntry::Bind(ISystem& system) {
    ForEachHandle([&](ISystemRef& handle) { handle.InternalReplaceSystem(system); });
}

void SystemEntry::Revoke() {
    if (m_revoking) return;
    m_revoking = true;
    ForEachHandle([](ISystemRef& handle) { handle.InternalRevokeSystem(); });
    m_revoking = false;
}

// Includes handles that are made meanwhile. Stops if a listener registers or unregisters a system under this name.
void SystemEntry::ForEachHandle(const std::function<void(ISystemRef&)>& act) {
    const std::uint32_t change = ++m_changes;
    act(m_main);
    for (std::size_t i = 0; i < m_typed.size() && m_changes == change; ++i) act(*m_typed[i]);
}

}

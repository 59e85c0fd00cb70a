#include "core/systems/SystemEntry.h"

namespace Quovell {

void SystemEntry::ThrowNull() const { throw std::logic_error(fmt::format("System '{}' is null", m_name)); }

Routine SystemEntry::WaitOn(std::shared_ptr<SystemEntry> entry) {
    co_await Until([&] { return bool(entry->System()); });
}

void SystemEntry::Bind(ISystem& system) {
    m_system = system;
    ++m_binding;
    Tell(&SystemAudience::TellStartup);
}

void SystemEntry::Revoke() {
    if (m_revoking) return;
    m_revoking = true;
    Tell(&SystemAudience::TellShutdown);
    m_revoking = false;
    m_system = nullptr;
    ++m_binding;
}

// Notifies all audiences, including those that are added meanwhile. Stops if one of them replaces or unregisters the
// system.
void SystemEntry::Tell(void (SystemAudience::*notice)(ISystem&)) {
    const std::uint32_t binding = m_binding;
    for (std::size_t i = 0; i < m_audiences.size() && m_system && m_binding == binding; ++i)
        (*m_audiences[i].*notice)(*m_system);
}

}

#pragma once
#include "core/systems/ISystem.h"

namespace Quovell {

// Interface for the listeners of a system. A SystemEntry calls these functions when its system is registered or
// unregistered. SystemRef<T>::Audience implements the interface.
class SystemAudience {
public:
    virtual ~SystemAudience() = default;
    virtual void TellStartup(ISystem& system) = 0;
    virtual void TellShutdown(ISystem& system) = 0;
};

// A name in the registry of systems, with the system that is registered under it, if any. The ProcessManager and all
// SystemRefs to this name share one entry.
class SystemEntry {
public:
    explicit SystemEntry(std::string_view name) : m_name(name) {}
    // Returns the registry's entry for `name`, or a new entry if there is none. With `autoRegister`, adds the new entry
    // to the registry.
    static std::shared_ptr<SystemEntry> Named(std::string_view name, bool autoRegister = true);

    const std::string& Name() const { return m_name; }
    Ref<ISystem> System() const { return m_system; }
    // Returns a number that changes whenever the system of this entry is registered or unregistered. Each SystemRef
    // compares the number to notice when its cached system is out of date.
    std::uint32_t Binding() const { return m_binding; }
    [[noreturn]] void ThrowNull() const;
    static Routine WaitOn(std::shared_ptr<SystemEntry> entry);

    void Bind(ISystem& system);
    void Revoke();

    template <class Audience> Audience& GetAudience() {
        for (const auto& audience : m_audiences)
            if (auto* found = dynamic_cast<Audience*>(audience.get())) return *found;
        return static_cast<Audience&>(*m_audiences.emplace_back(new Audience));
    }

private:
    void Tell(void (SystemAudience::*notice)(ISystem&));

    std::string m_name;
    Ref<ISystem> m_system;
    std::uint32_t m_binding = 0;
    bool m_revoking = false;
    std::vector<std::unique_ptr<SystemAudience>> m_audiences;
};

}

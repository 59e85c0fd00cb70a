#pragma once
#include "core/systems/ISystem.h"

namespace Quovell {

// Who wants to hear of one entry's system as one class.
class SystemAudience {
public:
    virtual ~SystemAudience() = default;
    virtual void TellStartup(ISystem& system) = 0;
    virtual void TellShutdown(ISystem& system) = 0;
};

// One name of the registry and the system that holds it, if any. The registry and all handles to the name share it.
class SystemEntry {
public:
    explicit SystemEntry(std::string_view name) : m_name(name) {}
    // The registry's entry, made empty if the name is new. Without `autoRegister` a new name gets one that never binds.
    static std::shared_ptr<SystemEntry> Named(std::string_view name, bool autoRegister = true);

    const std::string& Name() const { return m_name; }
    Ref<ISystem> System() const { return m_system; }
    // Changes whenever a system comes or goes.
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

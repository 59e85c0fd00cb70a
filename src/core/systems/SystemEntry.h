#pragma once
#include "core/systems/ISystem.h"

namespace Quovell {

// Listeners for the startup or the shutdown of a system. If one throws, the exception is logged and the next listener
// is called.
template <class T> class SystemNotice {
public:
    void operator+=(Callback<void(T&)> listener) { m_listeners.push_back({listener}); }
    void operator-=(Callback<void(T&)> listener) {
        std::erase_if(m_listeners, [&](const Entry& entry) { return !entry.listener || entry.listener == listener; });
    }
    // After `owner` has been destroyed, the lambda is no longer called.
    void Add(const Tracked& owner, std::function<void(T&)> lambda) {
        m_listeners.push_back({{Ref(owner), nullptr}, std::move(lambda)});
    }

    void Tell(T& system) const {
        for (const Entry& entry : std::vector(m_listeners)) {
            try {
                if (!entry.lambda) entry.listener(system);
                else if (entry.listener) entry.lambda(system);
            } catch (...) {
                LogCaught(FullName<T>());
            }
        }
    }

private:
    struct Entry {
        // If `lambda` is set, it is called, and `listener` only refers to its owner.
        Callback<void(T&)> listener;
        std::function<void(T&)> lambda = nullptr;
    };
    std::vector<Entry> m_listeners;
};

// Interface through which a SystemEntry tells its handles that a system was registered or unregistered.
class ISystemRef {
public:
    virtual ~ISystemRef() = default;
    virtual void InternalReplaceSystem(ISystem& system) = 0;
    virtual void InternalRevokeSystem() = 0;
};

// The handle that all SystemRef<T> to one entry share.
template <class T> class SystemHandle final : public ISystemRef {
public:
    // If the entry has a system that is no T, the handle is null until the next system is registered.
    explicit SystemHandle(Ref<ISystem> registered)
        : system(registered.As<T>()), isystem(system ? registered : nullptr) {}

    void InternalReplaceSystem(ISystem& next) override {
        if (isystem == next) return; // this handle was made while the system was being registered
        isystem = next;
        system = isystem.As<T>();
        if (system) startup.Tell(*system);
        if (system) std::exchange(queued, {}).Tell(*system);
    }
    void InternalRevokeSystem() override {
        const Ref<T> leaving = system;
        if (leaving) shutdown.Tell(*leaving);
        if (system == leaving) system = nullptr, isystem = nullptr; // a listener may have registered the next system
    }

    Ref<T> system;        // null if the registered system is no T
    Ref<ISystem> isystem; // the handle is valid while this is set
    SystemNotice<T> startup, shutdown, queued;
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
    Ref<ISystem> System() const { return m_main.isystem; }
    [[noreturn]] void ThrowNull() const;

    void Bind(ISystem& system);
    void Revoke();

    template <class T> SystemHandle<T>& GetHandle() {
        if constexpr (std::is_same_v<T, ISystem>) return m_main;
        else {
            for (const auto& handle : m_typed)
                if (auto* found = dynamic_cast<SystemHandle<T>*>(handle.get())) return *found;
            return static_cast<SystemHandle<T>&>(*m_typed.emplace_back(new SystemHandle<T>(System())));
        }
    }

private:
    void ForEachHandle(const std::function<void(ISystemRef&)>& act);

    std::string m_name;
    SystemHandle<ISystem> m_main{nullptr};
    std::vector<std::unique_ptr<ISystemRef>> m_typed; // in the order in which they were made
    std::uint32_t m_changes = 0;                      // counts how often a system was registered or unregistered
    bool m_revoking = false;
};

}

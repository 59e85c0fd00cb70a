#pragma once
#include "core/systems/SystemEntry.h"

namespace Quovell {

// Listeners for the startup or the shutdown of a system. If one throws, the exception is logged and the next listener
// is called.
template <class T> class SystemNotice {
public:
    void operator+=(Callback<void(T&)> listener) { m_listeners.push_back({listener}); }
    void operator-=(Callback<void(T&)> listener) {
        std::erase_if(m_listeners, [&](const Entry& entry) { return !entry.listener || entry.listener == listener; });
    }
    // Adds `lambda` as a listener. After `owner` has been destroyed, the lambda is no longer called.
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
        // If `lambda` is set, `listener` contains no function. It is only a weak reference to the owner of the lambda.
        Callback<void(T&)> listener;
        std::function<void(T&)> lambda = nullptr;
    };
    std::vector<Entry> m_listeners;
};

// A handle to a system, which is null while the system is not registered. Example of a field:
//   SystemRef<VriskServer> m_server;        if (m_server) m_server->Login();
template <class T = ISystem> class SystemRef {
public:
    SystemRef() : m_entry(SystemEntry::Named(FullName<T>())) {}
    explicit SystemRef(std::shared_ptr<SystemEntry> entry) : m_entry(std::move(entry)) {}

    const std::string& SystemName() const { return m_entry->Name(); }
    bool IsValid() const { return bool(m_entry->System()); }
    bool IsNull() const { return !IsValid(); }
    explicit operator bool() const { return IsValid(); }
    bool operator==(const SystemRef& other) const { return m_entry == other.m_entry; }

    // Returns null if no system is registered, or if the system is not of class `As`.
    template <class As = T> Ref<As> GetSafe() const {
        if (m_binding != m_entry->Binding()) Refresh();
        if constexpr (std::is_same_v<As, T>) return m_system;
        else return m_system.template As<As>();
    }
    // Throws if no system is registered.
    template <class As = T> Ref<As> Get() const {
        const Ref<As> system = GetSafe<As>();
        if (!system && IsNull()) m_entry->ThrowNull();
        return system;
    }
    bool TryGet(Ref<T>& system) const { return bool(system = GetSafe()); }
    T* operator->() const { return &*Get(); }
    T& operator*() const { return *Get(); }

    // Listeners are called while the system is being registered. At that time, the system may not be completely set up.
    SystemNotice<T>& OnSystemStartup() const { return GetAudience().startup; }
    SystemNotice<T>& OnSystemShutdown() const { return GetAudience().shutdown; }
    // Calls the action immediately if the system exists. Otherwise calls it once, when the system is registered.
    void InvokeOnValid(Callback<void(T&)> action) const {
        if (IsValid()) action(*Get());
        else GetAudience().queued += action;
    }
    void InvokeOnValid(const Tracked& owner, std::function<void(T&)> action) const {
        if (IsValid()) action(*Get());
        else GetAudience().queued.Add(owner, std::move(action));
    }
    Routine WaitOnSystem() const { return SystemEntry::WaitOn(m_entry); }

private:
    struct Audience final : SystemAudience {
        void TellStartup(ISystem& system) override {
            T* typed = dynamic_cast<T*>(&system);
            if (!typed) return;
            const SystemNotice<T> actions = std::exchange(queued, {});
            startup.Tell(*typed);
            actions.Tell(*typed);
        }
        void TellShutdown(ISystem& system) override {
            if (T* typed = dynamic_cast<T*>(&system)) shutdown.Tell(*typed);
        }
        SystemNotice<T> startup, shutdown, queued;
    };
    Audience& GetAudience() const { return m_entry->template GetAudience<Audience>(); }
    [[gnu::noinline]] void Refresh() const {
        m_system = m_entry->System().template As<T>();
        m_binding = m_entry->Binding();
    }

    std::shared_ptr<SystemEntry> m_entry;
    mutable Ref<T> m_system; // cached system; out of date if m_binding differs from m_entry->Binding()
    mutable std::uint32_t m_binding = 0;
};

}

using Quovell::SystemRef;

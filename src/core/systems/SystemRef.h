#pragma once
#include "core/systems/SystemEntry.h"

namespace Quovell {

// Listeners to the coming or going of a system. The error of one is logged and the rest still hear.
template <class T> class SystemNotice {
public:
    void operator+=(Callback<void(T&)> listener) { m_listeners.push_back({listener}); }
    void operator-=(Callback<void(T&)> listener) {
        std::erase_if(m_listeners, [&](const Entry& entry) { return !entry.listener || entry.listener == listener; });
    }
    // The lambda is called as long as its owner lives.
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
        Callback<void(T&)> listener; // beside a lambda it only tells whether the owner lives
        std::function<void(T&)> lambda = nullptr;
    };
    std::vector<Entry> m_listeners;
};

// A handle to the system of one name. It may be taken before the system exists, reads null while there is none and
// binds again to the next. As a field it needs no set-up, and a forward declaration of its class will do:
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

    // None while the handle is null, or its system is of another class.
    template <class As = T> Ref<As> GetSafe() const {
        if (m_binding != m_entry->Binding()) Refresh();
        if constexpr (std::is_same_v<As, T>) return m_system;
        else return m_system.template As<As>();
    }
    // Throws while the handle is null.
    template <class As = T> Ref<As> Get() const {
        const Ref<As> system = GetSafe<As>();
        if (!system && IsNull()) m_entry->ThrowNull();
        return system;
    }
    bool TryGet(Ref<T>& system) const { return bool(system = GetSafe()); }
    T* operator->() const { return &*Get(); }
    T& operator*() const { return *Get(); }

    // Listeners and queued actions run inside the registration, and may find the system half set up.
    SystemNotice<T>& OnSystemStartup() const { return GetAudience().startup; }
    SystemNotice<T>& OnSystemShutdown() const { return GetAudience().shutdown; }
    // At once if the system is there, else once when it comes.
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
    mutable Ref<T> m_system; // as of that binding
    mutable std::uint32_t m_binding = 0;
};

}

using Quovell::SystemRef;

#pragma once
#include "core/systems/SystemEntry.h"

namespace Quovell {

// A handle to a system, which is null while the system is not registered. Example of a field:
//   SystemRef<VriskServer> m_server;        if (m_server) m_server->Login();
template <class T = ISystem> class SystemRef {
public:
    SystemRef() : SystemRef(SystemEntry::Named(FullName<T>())) {}
    explicit SystemRef(std::shared_ptr<SystemEntry> entry)
        : m_entry(std::move(entry)), m_handle(&m_entry->template GetHandle<T>()) {}

    const std::string& SystemName() const { return m_entry->Name(); }
    bool IsValid() const { return bool(m_handle->isystem); }
    bool IsNull() const { return !IsValid(); }
    explicit operator bool() const { return IsValid(); }
    bool operator==(const SystemRef& other) const { return m_entry == other.m_entry; }

    // Returns null if no system is registered, or if the system is not of class `As`.
    template <class As = T> Ref<As> GetSafe() const {
        if constexpr (std::is_same_v<As, T>) return m_handle->system;
        else return m_handle->system.template As<As>();
    }
    // Throws if no system is registered.
    template <class As = T> Ref<As> Get() const {
        const Ref<As> system = GetSafe<As>();
        if (!system && IsNull()) m_entry->ThrowNull();
        return system;
    }
    // Also returns true if the registered system is not of class T. `system` is then null.
    bool TryGet(Ref<T>& system) const {
        system = GetSafe();
        return IsValid();
    }
    T* operator->() const { return &*Get(); }
    T& operator*() const { return *Get(); }

    // Listeners are called while the system is being registered. At that time, the system may not be completely set up.
    SystemNotice<T>& OnSystemStartup() const { return m_handle->startup; }
    SystemNotice<T>& OnSystemShutdown() const { return m_handle->shutdown; }
    // Calls the action immediately if the system exists. Otherwise calls it once, when the system is registered.
    void InvokeOnValid(Callback<void(T&)> action) const {
        if (const Ref<T> system = GetSafe()) action(*system);
        else m_handle->queued += action;
    }
    void InvokeOnValid(const Tracked& owner, std::function<void(T&)> action) const {
        if (const Ref<T> system = GetSafe()) action(*system);
        else m_handle->queued.Add(owner, std::move(action));
    }
    Routine WaitOnSystem() const { return WaitOn(*this); }

private:
    static Routine WaitOn(SystemRef handle) {
        co_await Until([&] { return handle.IsValid(); });
    }

    std::shared_ptr<SystemEntry> m_entry;
    SystemHandle<T>* m_handle; // owned by the entry
};

}

using Quovell::SystemRef;

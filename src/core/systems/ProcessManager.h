#pragma once
#include "core/systems/SystemRef.h"

namespace Quovell {

ENUMERATION(SystemAction, Configure, Initialise, Shutdown, AppInitialise, AppShutdown, Update)

// The registry of all systems. Systems find each other here by name, and are notified of lifecycle actions such as
// Update.
class ProcessManager {
public:
    class ProcessManagerLogger; // a log category, so far without messages

    // Registers a system without taking ownership of it. By default, throws an exception if the name is in use. With
    // `noException`, leaves the earlier system registered.
    static SystemRef<> RegisterSystem(Ref<ISystem> system, std::string_view name = {}, bool canReplace = false,
                                      bool noException = false);
    // Registers a system and takes ownership of it. Even if the system is unregistered, it is destroyed only after all
    // scenes have been destroyed.
    static SystemRef<> AdoptSystem(std::unique_ptr<ISystem> system, std::string_view name = {}, bool canReplace = false,
                                   bool noException = false);
    template <class T>
    static SystemRef<> RegisterSystem(std::string_view name = {}, bool canReplace = false, bool noException = false) {
        static_assert(std::is_base_of_v<Tracked, T>, "a system that is no component derives from PlainSystem");
        return AdoptSystem(std::unique_ptr<ISystem>(new T), name, canReplace, noException);
    }

    static void UnregisterSystem(std::string_view name);
    static void UnregisterSystem(const ISystem* system); // unregisters the system under all its names
    template <class T> static void UnregisterSystem() { UnregisterSystem(FullName<T>()); }
    static void UnregisterAllSystems();
    // Unregisters all systems and removes all names and subscriptions. Existing SystemRefs become null, and stay null
    // even if their system is registered again.
    static void ForceReset();

    template <class T> static const std::string& GetDefaultName() { return FullName<T>(); }
    template <class T> static bool IsSystemValid(std::string_view name = {}) { return IsSystemValid(NameOr<T>(name)); }
    template <class T> static bool IsSystemNull(std::string_view name = {}) { return !IsSystemValid<T>(name); }
    template <class T> static SystemRef<T> GetSystemRef(std::string_view name = {}, bool autoRegister = true) {
        return SystemRef<T>(SystemEntry::Named(NameOr<T>(name), autoRegister));
    }
    // Throws if no system is registered under the name. Returns null if the system is of another class.
    template <class T> static Ref<T> GetSystem() {
        const Ref<T> system = KeptRef<T>().GetSafe();
        return system ? system : GetSystem<T>(FullName<T>());
    }
    template <class T> static Ref<T> GetSystem(std::string_view name, bool autoRegister = true) {
        return GetSystemRef(NameOr<T>(name), autoRegister).template Get<T>();
    }
    template <class T> static Ref<T> GetSystemSafe() { return KeptRef<T>().GetSafe(); }
    template <class T> static Ref<T> GetSystemSafe(std::string_view name, bool autoRegister = true) {
        return GetSystemRef<T>(name, autoRegister).GetSafe();
    }
    template <class T> static Ref<T> GetSystemAutoCreate(std::string_view name = {}) {
        if (IsSystemNull<T>(name)) RegisterSystem<T>(name);
        return GetSystem<T>(name);
    }

    static std::string GetDefaultName(const ISystem& system);
    static bool IsSystemValid(std::string_view name);
    static bool IsSystemNull(std::string_view name) { return !IsSystemValid(name); }
    static SystemRef<> GetSystemRef(std::string_view name, bool autoRegister = true);

    // Called with a system and its handle. The system is null if none is registered under the name of the handle.
    using Visitor = std::function<void(Ref<ISystem>, const SystemRef<>&)>;
    using Predicate = std::function<bool(Ref<ISystem>, const SystemRef<>&)>;
    // Calls `visit` for every system name that has been registered or looked up. `visit` gets a null system if no
    // system has the name now.
    static void ForEachSystem(const Visitor& visit);
    // Calls `visit` once for each name under which a system is registered.
    static void ForEachSystemSafe(const Visitor& visit);
    static std::optional<SystemRef<>> FindSystemRef(const Predicate& matches);
    static std::optional<SystemRef<>> FindSystemRefSafe(const Predicate& matches);

    // Returns all registered systems that are of class T or derive from T.
    template <class T> static std::vector<SystemRef<>> GetSystemRefsOfType() {
        std::vector<SystemRef<>> found;
        ForEachSystemSafe([&](Ref<ISystem> system, const SystemRef<>& handle) {
            if (system.As<T>()) found.push_back(handle);
        });
        return found;
    }
    template <class T> static std::vector<Ref<T>> GetSystemsOfType() {
        std::vector<Ref<T>> found;
        for (const SystemRef<>& handle : GetSystemRefsOfType<T>()) found.push_back(handle.Get<T>());
        return found;
    }
    template <class T> static std::optional<SystemRef<T>> GetSystemRefOfType() {
        const auto found = FindSystemRefSafe([](Ref<ISystem> system, const auto&) { return bool(system.As<T>()); });
        return found ? std::optional(GetSystemRef<T>(found->SystemName())) : std::nullopt;
    }
    template <class T> static Ref<T> GetSystemOfType() {
        const auto found = GetSystemRefOfType<T>();
        return found ? found->Get() : nullptr;
    }

    // Calls `callback` whenever the action is processed. A second subscription to the same action replaces the first.
    // Example:
    //   ProcessManager::SubscribeToAction(this, SystemAction::Update, Bind<&MissionSystem::Update>(this));
    static void SubscribeToAction(Ref<ISystem> system, SystemAction action, Callback<void()> callback);
    static void SubscribeToAction(Ref<ISystem> system, SystemAction action,
                                  Callback<void(const Value& context)> callback);
    static bool UnsubscribeFromAction(const ISystem* system, SystemAction action);
    static void UnsubscribeFromAllActions(const ISystem* system);
    // Calls the subscribed systems in the order of their subscription. If one throws, the exception is logged and the
    // next system is called.
    static void ProcessSystemAction(SystemAction action, const Value& context = {});
    static void ProcessSystemAction(Ref<ISystem> system, SystemAction action, const Value& context = {});

private:
    template <class T> static std::string_view NameOr(std::string_view name) {
        return name.empty() ? FullName<T>() : name;
    }
    // Stores one SystemRef for each class T, to avoid a search by name at each call.
    template <class T> static const SystemRef<T>& KeptRef() {
        SystemRef<T>& kept = Shared<SystemRef<T>>();
        // After ForceReset, the old SystemRef stays null for ever, so create a new SystemRef.
        if (kept.IsNull()) kept = {};
        return kept;
    }
};

}

using Quovell::ProcessManager;
using Quovell::SystemAction;

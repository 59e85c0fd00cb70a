#pragma once
#include "core/systems/SystemRef.h"

namespace Quovell {

ENUMERATION(SystemAction, Configure, Initialise, Shutdown, AppInitialise, AppShutdown, Update)

// The registry in which systems find each other by name, and through which they hear the lifecycle actions. Wherever a
// name is left out it is the full name of the class.
class ProcessManager {
public:
    // Registration. A name that another system holds is an error, unless one of the two flags says otherwise.
    // A system that somebody else owns: a component, or a field.
    static SystemRef<> RegisterSystem(Ref<ISystem> system, std::string_view name = {}, bool canReplace = false,
                                      bool noException = false);
    // The registry owns these. Unregistering does not free them: they go after the scenes, the youngest first.
    static SystemRef<> AdoptSystem(std::unique_ptr<ISystem> system, std::string_view name = {}, bool canReplace = false,
                                   bool noException = false);
    template <class T>
    static SystemRef<> RegisterSystem(std::string_view name = {}, bool canReplace = false, bool noException = false) {
        static_assert(std::is_base_of_v<Tracked, T>, "a system that is no component derives from PlainSystem");
        return AdoptSystem(std::unique_ptr<ISystem>(new T), name, canReplace, noException);
    }

    static void UnregisterSystem(std::string_view name);
    static void UnregisterSystem(const ISystem* system); // from all its names
    template <class T> static void UnregisterSystem() { UnregisterSystem(FullName<T>()); }
    static void UnregisterAllSystems();
    // Forgets all names and subscriptions too; handles that were taken before never bind again.
    static void ForceReset();

    // Look-ups by class.
    template <class T> static const std::string& GetDefaultName() { return FullName<T>(); }
    template <class T> static bool IsSystemValid(std::string_view name = {}) { return IsSystemValid(NameOr<T>(name)); }
    template <class T> static bool IsSystemNull(std::string_view name = {}) { return !IsSystemValid<T>(name); }
    template <class T> static SystemRef<T> GetSystemRef(std::string_view name = {}, bool autoRegister = true) {
        return SystemRef<T>(SystemEntry::Named(NameOr<T>(name), autoRegister));
    }
    // Throws if the name holds no system.
    template <class T> static Ref<T> GetSystem() { return KeptRef<T>().Get(); }
    template <class T> static Ref<T> GetSystem(std::string_view name, bool autoRegister = true) {
        return GetSystemRef<T>(name, autoRegister).Get();
    }
    template <class T> static Ref<T> GetSystemSafe() { return KeptRef<T>().GetSafe(); }
    template <class T> static Ref<T> GetSystemSafe(std::string_view name, bool autoRegister = true) {
        return GetSystemRef<T>(name, autoRegister).GetSafe();
    }
    template <class T> static Ref<T> GetSystemAutoCreate(std::string_view name = {}) {
        if (IsSystemNull<T>(name)) RegisterSystem<T>(name);
        return GetSystem<T>(name);
    }

    // Look-ups by name.
    static std::string GetDefaultName(const ISystem& system);
    static bool IsSystemValid(std::string_view name);
    static bool IsSystemNull(std::string_view name) { return !IsSystemValid(name); }
    static SystemRef<> GetSystemRef(std::string_view name, bool autoRegister = true);

    // Walks, in the order in which the names were entered. The safe forms skip names without a system.
    using Visitor = std::function<void(Ref<ISystem>, const SystemRef<>&)>;
    using Predicate = std::function<bool(Ref<ISystem>, const SystemRef<>&)>;
    static void ForEachSystem(const Visitor& visit);
    static void ForEachSystemSafe(const Visitor& visit);
    static std::optional<SystemRef<>> FindSystemRef(const Predicate& matches);
    static std::optional<SystemRef<>> FindSystemRefSafe(const Predicate& matches);

    // Look-ups by base class or interface, whatever the name.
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

    // Lifecycle actions: one callback for each system and action, whether the system is registered or not.
    //   ProcessManager::SubscribeToAction(this, SystemAction::Update, Bind<&MissionSystem::Update>(this));
    static void SubscribeToAction(Ref<ISystem> system, SystemAction action, Callback<void()> callback);
    static void SubscribeToAction(Ref<ISystem> system, SystemAction action,
                                  Callback<void(const Value& context)> callback);
    static bool UnsubscribeFromAction(const ISystem* system, SystemAction action);
    static void UnsubscribeFromAllActions(const ISystem* system);
    // To all who were subscribed when it began, in the order of subscription. The error of one is logged.
    static void ProcessSystemAction(SystemAction action, const Value& context = {});
    static void ProcessSystemAction(Ref<ISystem> system, SystemAction action, const Value& context = {});

private:
    template <class T> static std::string_view NameOr(std::string_view name) {
        return name.empty() ? FullName<T>() : name;
    }
    // Spares the search by name while the system is there.
    template <class T> static const SystemRef<T>& KeptRef() {
        SystemRef<T>& kept = Shared<SystemRef<T>>();
        if (kept.IsNull()) kept = {};
        return kept;
    }
};

}

using Quovell::ProcessManager;
using Quovell::SystemAction;

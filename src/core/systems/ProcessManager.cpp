/*
 * Keeps one shared registry of named entries and passes lifecycle actions on to subscribed
 * systems. Registering finds or makes the entry for a name and binds the system to it, which
 * updates the handles that share the entry. Unregistering empties the entry but leaves it in the
 * registry, so the same handles become valid again at the next registration. Subscriptions are
 * kept apart from the entries, in one list per action, and belong to the system, not to its name.
 * Loops that call outside code run over copies, because such calls can change the registry.
 */
#include "core/systems/ProcessManager.h"
#include "core/logging/ConditionalOutput.h"

namespace Quovell {

class ProcessManager::ProcessManagerLogger : public IConditionalLogger {};

namespace {

const LogCategory<ProcessManager::ProcessManagerLogger> logCategory("Quovell.ProcessManager+ProcessManagerLogger");

struct Subscription {
    void Call(const Value& context) const {
        // Calls both callbacks, so the one that is not set must do nothing when called.
        plain();
        withContext(context);
    }

    Ref<ISystem> system;
    Callback<void()> plain; // either this callback or `withContext` is set
    Callback<void(const Value&)> withContext;
};

struct Registry {
    // Destroys the adopted systems from last to first, while the other members of the registry
    // still exist.
    ~Registry() {
        while (!owned.empty()) owned.pop_back();
    }
    // Throws for an action beyond the array, whose size relies on Update being the last
    // SystemAction.
    std::vector<Subscription>& SubscribersOf(SystemAction action) { return subscribers.at(std::size_t(action)); }

    std::vector<std::shared_ptr<SystemEntry>> entries; // in the order in which the names were first used
    // The keys are views of the names inside the entries. The shared_ptr beside each key keeps its
    // name alive.
    std::unordered_map<std::string_view, std::shared_ptr<SystemEntry>> entriesByName;
    std::array<std::vector<Subscription>, std::size_t(SystemAction::Update) + 1> subscribers;
    // Neither unregistering nor ForceReset removes a system from this list, so it lives until the
    // registry is destroyed.
    std::vector<std::unique_ptr<ISystem>> owned;
};

// Returns null if the name is unknown. Also returns null if the registry has already been destroyed: some systems are
// destroyed later, and still call this function.
std::shared_ptr<SystemEntry> FindEntry(std::string_view name) {
    const Registry* registry = SharedIfMade<Registry>();
    if (!registry) return nullptr;
    const auto found = registry->entriesByName.find(name);
    return found == registry->entriesByName.end() ? nullptr : found->second;
}

// Returns a copy, because callers may add entries while they go through the list.
std::vector<std::shared_ptr<SystemEntry>> Entries() {
    const Registry* registry = SharedIfMade<Registry>();
    return registry ? registry->entries : decltype(registry->entries)();
}

void Unregister(SystemEntry& entry) {
    // Has to come before Revoke, while System() still returns the system whose subscriptions must
    // go.
    ProcessManager::UnsubscribeFromAllActions(entry.System().Get());
    entry.Revoke();
}

void Subscribe(SystemAction action, const Subscription& subscription) {
    auto& subscribers = Shared<Registry>().SubscribersOf(action);
    std::erase_if(subscribers, [](const Subscription& old) { return !old.system; });
    // A system that subscribes again keeps its place: with A, B, C in the list, a new subscription
    // of B gives A, new B, C.
    const auto former = std::ranges::find(subscribers, subscription.system, &Subscription::system);
    if (former == subscribers.end()) subscribers.push_back(subscription);
    else *former = subscription;
}

}

std::shared_ptr<SystemEntry> SystemEntry::Named(std::string_view name, bool autoRegister) {
    if (auto found = FindEntry(name)) return found;
    auto entry = std::make_shared<SystemEntry>(name);
    // Without `autoRegister`, the registry does not know the new entry, so a later registration
    // under this name makes another entry and does not reach this one.
    if (autoRegister) {
        Shared<Registry>().entries.push_back(entry);
        Shared<Registry>().entriesByName.emplace(entry->Name(), entry);
    }
    return entry;
}

SystemRef<> ProcessManager::RegisterSystem(Ref<ISystem> system, std::string_view name, bool canReplace,
                                           bool noException) {
    // An empty name needs a system that is not null, because the default name comes from its
    // class.
    const auto entry = SystemEntry::Named(name.empty() ? GetDefaultName(*system) : name);
    if (entry->System() == system) return SystemRef<>(entry);

    // With `noException`, a conflict changes nothing, and the returned handle refers to the
    // earlier system.
    if (entry->System() && !canReplace) {
        if (!noException) throw std::logic_error("Trying to register over a system with the same name");
    } else if (system) {
        entry->Bind(*system);
    } else {
        entry->Revoke();
    }
    return SystemRef<>(entry);
}

SystemRef<> ProcessManager::AdoptSystem(std::unique_ptr<ISystem> system, std::string_view name, bool canReplace,
                                        bool noException) {
    // Taken before the move below, which can leave `system` null.
    const Ref<ISystem> adopted = *system;
    // Keep the system only if it will be registered. Otherwise, it is destroyed when this function returns.
    if (canReplace || IsSystemNull(name.empty() ? GetDefaultName(*system) : name))
        Shared<Registry>().owned.push_back(std::move(system));
    return RegisterSystem(adopted, name, canReplace, noException);
}

void ProcessManager::UnregisterSystem(std::string_view name) {
    if (const auto entry = FindEntry(name)) Unregister(*entry);
}

void ProcessManager::UnregisterSystem(const ISystem* system) {
    for (const auto& entry : Entries())
        if (entry->System().Get() == system) Unregister(*entry);
}

void ProcessManager::UnregisterAllSystems() {
    for (const auto& entry : Entries()) Unregister(*entry);
}

void ProcessManager::ForceReset() {
    UnregisterAllSystems();
    Registry& registry = Shared<Registry>();
    // SystemRefs made earlier still share ownership of their entries, but later registrations make
    // new entries and no longer reach the old ones.
    registry.entriesByName.clear();
    registry.entries.clear();
    registry.subscribers = {};
}

// typeid gives the class of the object itself, not ISystem, so the name can match the
// FullName<T>() by which the templates search.
std::string ProcessManager::GetDefaultName(const ISystem& system) { return FullNameOf(typeid(system)); }

bool ProcessManager::IsSystemValid(std::string_view name) {
    const auto entry = FindEntry(name);
    return entry && entry->System();
}

SystemRef<> ProcessManager::GetSystemRef(std::string_view name, bool autoRegister) {
    return SystemRef<>(SystemEntry::Named(name, autoRegister));
}

void ProcessManager::ForEachSystem(const Visitor& visit) {
    // Names that `visit` adds are not visited in this pass, and each system is read only when its
    // turn comes.
    for (const auto& entry : Entries()) visit(entry->System(), SystemRef<>(entry));
}

void ProcessManager::ForEachSystemSafe(const Visitor& visit) {
    ForEachSystem([&](Ref<ISystem> system, const SystemRef<>& handle) {
        if (system) visit(system, handle);
    });
}

std::optional<SystemRef<>> ProcessManager::FindSystemRef(const Predicate& matches) {
    for (const auto& entry : Entries())
        if (const SystemRef<> handle(entry); matches(entry->System(), handle)) return handle;
    return std::nullopt;
}

std::optional<SystemRef<>> ProcessManager::FindSystemRefSafe(const Predicate& matches) {
    return FindSystemRef(
        [&](Ref<ISystem> system, const SystemRef<>& handle) { return system && matches(system, handle); });
}

void ProcessManager::SubscribeToAction(Ref<ISystem> system, SystemAction action, Callback<void()> callback) {
    Subscribe(action, {.system = system, .plain = callback});
}

void ProcessManager::SubscribeToAction(Ref<ISystem> system, SystemAction action,
                                       Callback<void(const Value&)> callback) {
    Subscribe(action, {.system = system, .withContext = callback});
}

bool ProcessManager::UnsubscribeFromAction(const ISystem* system, SystemAction action) {
    Registry* registry = SharedIfMade<Registry>();
    // Only compares addresses. A null `system` matches the subscriptions of destroyed systems.
    const auto isMeant = [&](const Subscription& subscription) { return subscription.system.Get() == system; };
    return registry && std::erase_if(registry->SubscribersOf(action), isMeant) > 0;
}

void ProcessManager::UnsubscribeFromAllActions(const ISystem* system) {
    for (const auto& action : EnumerationOf<SystemAction>().Members())
        UnsubscribeFromAction(system, SystemAction(action.value));
}

void ProcessManager::ProcessSystemAction(SystemAction action, const Value& context) {
    const auto& subscribers = Shared<Registry>().SubscribersOf(action);
    // Loop over a copy, because the systems may subscribe or unsubscribe when they are called.
    for (const Subscription& subscription : PooledList<Subscription>(subscribers.begin(), subscribers.end())) {
        try {
            // An earlier callback may have destroyed this system since the copy was made. A system
            // that has merely unsubscribed is still called in this round.
            if (subscription.system) subscription.Call(context);
        } catch (...) {
            LogCaught(fmt::format("{} of {}", NameOf(action),
                                  subscription.system ? GetDefaultName(*subscription.system) : "a system"));
        }
    }
}

void ProcessManager::ProcessSystemAction(Ref<ISystem> system, SystemAction action, const Value& context) {
    const auto& subscribers = Shared<Registry>().SubscribersOf(action);
    const auto found = std::ranges::find(subscribers, system, &Subscription::system);
    // Calls a copy, because the callback may change the list that `found` points into. Unlike in
    // the overload above, exceptions reach the caller.
    if (system && found != subscribers.end()) Subscription(*found).Call(context);
}

}

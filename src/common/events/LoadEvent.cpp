#include "common/events/LoadEvent.h"
#include "core/logging/QVOutput.h"

namespace {

std::vector<const LoadEvent::Root*>& AllRoots() {
    static std::vector<const LoadEvent::Root*> roots;
    return roots;
}

struct Registration {
    EventHandler handler;
    const LoadEvent::Root* root; // null if the listener was not registered by RegisterRoot
};
using Registrations = std::vector<Registration>;

struct RootOrder {
    Registrations served;  // listeners registered with RegisterRoot, in the order in which they are called
    Registrations pending; // listeners that wait for a class that is not registered yet
};

// Sorts the roots, which are the listeners added by RegisterRoot. Each root comes after the roots on which it depends.
// Roots without dependencies come in reverse order of registration.
RootOrder OrderRoots(Registrations roots) {
    RootOrder order{{}, std::move(roots)};
    const auto isServed = [&](std::string_view name) {
        return std::ranges::any_of(order.served, [&](const Registration& one) { return one.root->name == name; });
    };
    for (bool progress = true; std::exchange(progress, false);) {
        for (auto root = order.pending.end(); root != order.pending.begin();) {
            if (!std::ranges::all_of((--root)->root->after, isServed)) continue;
            order.served.push_back(std::move(*root));
            root = order.pending.erase(root);
            progress = true;
        }
    }
    return order;
}

struct LoadListeners {
    bool Has(std::uint32_t id) const {
        return std::ranges::any_of(all, [&](const Registration& one) { return one.handler.ListenerId() == id; });
    }
    Registrations Select(bool roots) const {
        Registrations selected;
        for (const Registration& one : all)
            if (bool(one.root) == roots && one.handler.ListenerLives()) selected.push_back(one);
        return selected;
    }
    const RootOrder& Roots() {
        if (!rootOrder) rootOrder = OrderRoots(Select(true));
        return *rootOrder;
    }
    // Takes the list by value, because handlers may register and unregister listeners.
    void CallEach(Registrations listeners, EventArguments arguments) const {
        for (const Registration& one : listeners)
            if (Has(one.handler.ListenerId())) one.handler.CallGuarded(LoadEvent::savegameLoadEventName, arguments);
    }

    Registrations all;                  // in the order of registration
    std::optional<RootOrder> rootOrder; // empty if it must be computed again
    std::set<const LoadEvent::Root*> startedRoots;
};

}

LoadEvent::Root::Root(std::string_view name, std::initializer_list<std::string_view> after) : name(name), after(after) {
    AllRoots().push_back(this);
}

void LoadEvent::Register(const EventHandler& handler, const Root* root) {
    LoadListeners& listeners = Shared<LoadListeners>();
    if (listeners.Has(handler.ListenerId())) return;
    if (root) listeners.startedRoots.insert(root);
    std::erase_if(listeners.all, [](const Registration& old) { return !old.handler.ListenerLives(); });
    listeners.all.push_back({handler, root});
    listeners.rootOrder.reset();
}

void LoadEvent::UnregisterInterest(const Tracked* listener) {
    const std::uint32_t id = EventHandler::IdOf(listener);
    LoadListeners* listeners = SharedIfMade<LoadListeners>();
    if (!listeners) return;
    std::erase_if(listeners->all, [&](const Registration& one) { return one.handler.ListenerId() == id; });
    listeners->rootOrder.reset();
}

void LoadEvent::Deliver(EventArguments arguments) {
    EventDispatch::OnRaised()(savegameLoadEventName, arguments);
    LoadListeners& listeners = Shared<LoadListeners>();
    if (const std::string pending = GetPendingList(); !pending.empty())
        QVOutput::LogError("These miss the save, for they wait for a class that is not registered as a root: {}",
                           pending);
    listeners.CallEach(listeners.Roots().served, arguments);
    // Call Select only now, because the handlers called so far may have registered more listeners.
    listeners.CallEach(listeners.Select(false), arguments);
}

std::vector<std::string_view> LoadEvent::RootClasses() {
    std::vector<std::string_view> names;
    for (const Root* root : AllRoots()) names.push_back(root->name);
    return names;
}

std::vector<std::string_view> LoadEvent::MissingRoots() {
    const auto& started = Shared<LoadListeners>().startedRoots;
    std::vector<std::string_view> names;
    for (const Root* root : AllRoots())
        if (!started.contains(root)) names.push_back(root->name);
    return names;
}

std::string LoadEvent::GetPendingList() {
    std::string names;
    for (const Registration& root : Shared<LoadListeners>().Roots().pending)
        names += root.handler.ListenerClass() + " ";
    return names;
}

std::string LoadEvent::DebugList() {
    LoadListeners& listeners = Shared<LoadListeners>();
    std::string names;
    for (const Registrations& group : {listeners.Roots().served, listeners.Select(false)})
        for (const Registration& one : group) names += " - " + one.handler.ListenerClass();
    return names;
}

#include "common/events/LoadEvent.h"

namespace {

using Dependency = LoadEvent::Dependency;

struct Registration {
    bool IsRoot() const { return kind != Dependency::None; }

    EventHandler handler;
    Dependency kind;
    std::vector<Dependency> dependsOn;
};
using Registrations = std::vector<Registration>;

struct RootOrder {
    Registrations served;  // in the order of delivery
    Registrations pending; // whose dependencies never come
};

// Passes from the youngest root to the oldest; each serves those whose dependencies have been served.
RootOrder OrderRoots(Registrations roots) {
    RootOrder order{{}, std::move(roots)};
    const auto isServed = [&](Dependency kind) {
        return std::ranges::count(order.served, kind, &Registration::kind) > 0;
    };
    for (bool progress = true; std::exchange(progress, false);) {
        for (auto root = order.pending.end(); root != order.pending.begin();) {
            if (!std::ranges::all_of((--root)->dependsOn, isServed)) continue;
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
            if (one.IsRoot() == roots && one.handler.ListenerLives()) selected.push_back(one);
        return selected;
    }
    const RootOrder& Roots() {
        if (!rootOrder) rootOrder = OrderRoots(Select(true));
        return *rootOrder;
    }
    // Takes a copy, since handlers may sign on and off.
    void CallEach(Registrations listeners, EventArguments arguments) const {
        for (const Registration& one : listeners)
            if (Has(one.handler.ListenerId())) one.handler.CallGuarded(LoadEvent::savegameLoadEventName, arguments);
    }

    Registrations all;                  // in the order of registration
    std::optional<RootOrder> rootOrder; // none while it is stale
    int numRootsRegistered = 0;
};

}

void LoadEvent::Register(const EventHandler& handler, Dependency dependentOf,
                         std::span<const Dependency> dependentOfList) {
    LoadListeners& listeners = Shared<LoadListeners>();
    if (listeners.Has(handler.ListenerId())) return;

    Registration added{handler,
                       ParseEnumeration<Dependency>(handler.ListenerClass()).value_or(Dependency::None),
                       {dependentOfList.begin(), dependentOfList.end()}};
    added.dependsOn.push_back(dependentOf);
    std::erase(added.dependsOn, Dependency::None);

    listeners.numRootsRegistered += added.IsRoot();
    std::erase_if(listeners.all, [](const Registration& old) { return !old.handler.ListenerLives(); });
    listeners.all.push_back(std::move(added));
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
    listeners.CallEach(listeners.Roots().served, arguments);
    listeners.CallEach(listeners.Select(false), arguments); // with those that the roots have just made
}

int LoadEvent::DependencyRootsLeftToStart() {
    const int roots = int(EnumerationOf<Dependency>().Members().size()) - 1;
    return roots - Shared<LoadListeners>().numRootsRegistered;
}

std::string LoadEvent::GetPendingList() {
    std::string names;
    for (const Registration& root : Shared<LoadListeners>().Roots().pending) names += ToText(root.kind) + " ";
    return names;
}

std::string LoadEvent::DebugList() {
    LoadListeners& listeners = Shared<LoadListeners>();
    std::string names;
    for (const Registrations& group : {listeners.Roots().served, listeners.Select(false)})
        for (const Registration& one : group) names += " - " + one.handler.ListenerClass();
    return names;
}

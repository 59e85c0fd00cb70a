#include "common/events/EventDispatch.h"

namespace {

struct Registration {
    bool Counts() const { return !removed && handler.ListenerLives(); }

    EventHandler handler;
    EventDispatch::Priority priority;
    std::uint64_t serial;        // order of registrations and events: a lower number means earlier
    std::uint64_t lastRaise = 0; // serial of the last event that was passed to the handler
    bool removed = false;
};

// The listeners of one event, in the order in which they are called. No entry is erased during a delivery, because the
// loop would then skip another entry.
struct Channel {
    // Returns true if the listener has already received this raise of the event.
    bool HasHeard(const Registration& registration, std::uint64_t raise) const {
        for (const Registration* earlier = registrations.data(); earlier != &registration; ++earlier)
            if (earlier->handler.ListenerId() == registration.handler.ListenerId() && earlier->lastRaise >= raise)
                return true;
        return false;
    }
    void Remove(std::uint32_t listenerId) {
        for (Registration& registration : registrations)
            if (registration.handler.ListenerId() == listenerId) registration.removed = true;
    }

    std::string name;
    std::vector<Registration> registrations;
    int deliveries = 0;
};

struct NameHash {
    std::size_t operator()(const EventName& name) const { return name.hash; }
};

class Firing;

struct Bus {
    Channel* Find(const EventName& name) const {
        const auto found = channels.find(name);
        return found == channels.end() ? nullptr : found->second.get();
    }
    Channel& FindOrMake(const EventName& name) {
        if (Channel* found = Find(name)) return *found;
        auto channel = std::make_unique<Channel>(Channel{std::string(name.text)});
        const EventName key = channel->name;
        return *channels.emplace(key, std::move(channel)).first->second;
    }
    void DropFormerListeners(Channel& channel) {
        if (channel.deliveries > 0) return;
        std::erase_if(channel.registrations, [&](const Registration& old) {
            if (!old.handler.ListenerLives()) interests.erase({old.handler.ListenerId(), &channel});
            return !old.Counts();
        });
    }

    // The id of a listener, and an event for which it is registered.
    using Interest = std::pair<std::uint32_t, Channel*>;
    // Uses pooled memory, because objects register and unregister during a run.
    std::set<Interest, std::less<>, Memory::Allocator<Interest>> interests;
    // The text of each key is stored in its Channel, because an EventName does not own its text.
    std::unordered_map<EventName, std::unique_ptr<Channel>, NameHash> channels;
    std::uint64_t lastSerial = 0;
    const Firing* innermost = nullptr;
    Listeners<std::string_view, EventArguments> onRaised;
};

// One event that is being delivered.
class Firing {
public:
    Firing(Bus& bus, EventName name) : m_bus(bus), m_name(name), m_channel(bus.Find(name)), m_outer(bus.innermost) {
        m_bus.innermost = this;
        if (m_channel) ++m_channel->deliveries;
    }
    ~Firing() {
        m_bus.innermost = m_outer;
        if (m_channel) --m_channel->deliveries;
    }

    bool Includes(EventName name) const { return m_name == name || (m_outer && m_outer->Includes(name)); }

    void Deliver(EventArguments arguments, bool guarded) const {
        if (!m_channel) return;
        std::vector<Registration>& registrations = m_channel->registrations;
        const std::uint64_t raise = ++m_bus.lastSerial;
        for (std::size_t i = 0; i < registrations.size(); ++i) {
            const Registration next = registrations[i];
            // Skip a new registration of an object that has already received this event. Otherwise, a handler that
            // registers its object again would be called forever.
            if (next.removed || (next.serial > raise && m_channel->HasHeard(registrations[i], raise))) continue;
            registrations[i].lastRaise = raise;
            if (guarded) next.handler.CallGuarded(m_name.text, arguments);
            else next.handler.Call(arguments);
            while (registrations[i].serial != next.serial) ++i;
        }
    }

private:
    Bus& m_bus;
    EventName m_name;
    Channel* m_channel;
    const Firing* m_outer;
};

}

void EventDispatch::Register(EventName name, const EventHandler& handler, Priority priority) {
    Bus& bus = Shared<Bus>();
    Channel& channel = bus.FindOrMake(name);
    if (!bus.interests.emplace(handler.ListenerId(), &channel).second) return;
    bus.DropFormerListeners(channel);
    const auto place = std::ranges::upper_bound(channel.registrations, priority, {}, &Registration::priority);
    channel.registrations.insert(place, {handler, priority, ++bus.lastSerial});
}

void EventDispatch::UnregisterInterest(EventName name, const Tracked* listener) {
    const std::uint32_t id = EventHandler::IdOf(listener);
    Bus* bus = SharedIfMade<Bus>(); // null if the Bus was destroyed before the listener
    Channel* channel = bus ? bus->Find(name) : nullptr;
    if (channel && bus->interests.erase({id, channel})) channel->Remove(id);
}

void EventDispatch::UnregisterAllInterest(const Tracked* listener) {
    const std::uint32_t id = EventHandler::IdOf(listener);
    Bus* bus = SharedIfMade<Bus>(); // null if the Bus was destroyed before the listener
    if (!bus) return;
    auto interest = bus->interests.lower_bound(Bus::Interest(id, nullptr));
    for (; interest != bus->interests.end() && interest->first == id; interest = bus->interests.erase(interest))
        interest->second->Remove(id);
}

void EventDispatch::ClearDispatcher() {
    for (const auto& [id, channel] : std::exchange(Shared<Bus>().interests, {})) channel->Remove(id);
}

void EventDispatch::Raise(EventName name, EventArguments arguments, OnFailure onFailure) {
    arguments = WithoutSingleNone(arguments);
    Bus& bus = Shared<Bus>();
    bus.onRaised(name.text, arguments);
    Firing(bus, name).Deliver(arguments, onFailure == OnFailure::LogAndGoOn);
}

bool EventDispatch::IsEventAlreadyFiring(EventName name) {
    const Firing* firing = Shared<Bus>().innermost;
    return firing && firing->Includes(name);
}

Listeners<std::string_view, EventArguments>& EventDispatch::OnRaised() { return Shared<Bus>().onRaised; }

int EventDispatch::RegistrationCount() {
    int count = 0;
    for (const auto& [name, channel] : Shared<Bus>().channels)
        count += int(std::ranges::count_if(channel->registrations, &Registration::Counts));
    return count;
}

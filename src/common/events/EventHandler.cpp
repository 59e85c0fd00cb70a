/*
 * Stores a listener with its operation and calls it, optionally catching what it throws. The
 * constructor takes the id through IdOf, so a null listener throws there.
 */
#include "common/events/EventHandler.h"

EventHandler::EventHandler(const Tracked* listener, void* object, AnyOperation operation, Caller call)
    : m_listener(listener), m_listenerId(IdOf(listener)), m_object(object), m_operation(operation), m_call(call) {}

std::uint32_t EventHandler::IdOf(const Tracked* listener) {
    if (!listener) throw std::invalid_argument("an event's listener is none");
    return listener->InstanceId();
}

std::string EventHandler::ListenerClass() const {
    const Tracked* listener = m_listener.Get();
    if (!listener) return {};
    const std::string name = FullNameOf(typeid(*listener));
    // Without a dot, rfind returns npos, and adding 1 wraps to 0, which keeps the whole name.
    return name.substr(name.rfind('.') + 1);
}

void EventHandler::CallGuarded(std::string_view event, EventArguments arguments) const {
    try {
        Call(arguments);
    } catch (...) {
        LogCaught(fmt::format("Event_{} of {}", event, ListenerClass()));
    }
}

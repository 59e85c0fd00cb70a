#pragma once
#include "common/events/EventHandler.h"
#include "common/events/EventUse.h"
#include "engine/text/Strings.h"
#include <source_location>

// The name of an event. Upper and lower case matter. The hash of a string literal is computed at compile time.
struct EventName {
    template <std::size_t length>
    consteval EventName(const char (&literal)[length], std::source_location where = std::source_location::current())
        : EventName(std::string_view(literal), where) {}
    template <std::convertible_to<std::string_view> Text>
        requires(!std::is_array_v<Text>)
    constexpr EventName(const Text& name, std::source_location where = std::source_location::current())
        : text(name), hash(StableHash(text)), where(where) {}
    bool operator==(const EventName& other) const { return hash == other.hash && text == other.text; }

    std::string_view text;
    std::uint32_t hash;
    std::source_location where;
};

// Sends named events to all objects that have registered for them:
//   EventDispatch::RegisterInterest("OnEnemyKilled", this, &ScoreTracker::Event_OnEnemyKilled);
//   EventDispatch::GenerateEvent("OnEnemyKilled", enemy, kind);
// Handlers are called within GenerateEvent. A handler is skipped if its parameters do not match the arguments.
// docs/events.md lists all events.
class EventDispatch {
public:
    ENUMERATION(Priority, Highest, High, Normal, Low, Lowest)

    // Does nothing if the listener is already registered for this event.
    template <class Listener, class Operation>
    static void RegisterInterest(EventName name, Listener* listener, Operation handler,
                                 Priority priority = Priority::Normal) {
        Inspect(EventUse::Listening, name, EventUse::ParametersOf(handler), priority);
        Register(name, EventHandler(listener, handler), priority);
    }
    static void UnregisterInterest(EventName name, const Tracked* listener);
    static void UnregisterAllInterest(const Tracked* listener);
    static void ClearDispatcher();

    // If a handler throws, the remaining handlers are not called, and the sender gets the exception.
    template <class... Arguments> static void GenerateEvent(EventName name, Arguments&&... arguments) {
        Inspect(EventUse::Raising, name, EventUse::types<Arguments...>);
        Raise(name, Pack(arguments...), OnFailure::Throw);
    }
    // If a handler throws, the exception is logged and the remaining handlers are still called. Used for saving, where
    // no listener may be left out.
    template <class... Arguments> static void GenerateEventGuarded(EventName name, Arguments&&... arguments) {
        Inspect(EventUse::Raising, name, EventUse::types<Arguments...>);
        Raise(name, Pack(arguments...), OnFailure::LogAndGoOn);
    }
    static bool IsEventAlreadyFiring(EventName name);

    // The listeners are called before each event is delivered, with the event's name and arguments. For traces and
    // tests.
    static Listeners<std::string_view, EventArguments>& OnRaised();
    // Tests can set this function. It is called whenever an event is raised or a listener registers.
    static inline void (*s_inspector)(const EventUse& use) = nullptr;
    // Returns the total number of registrations for all events, without those of destroyed listeners. For tests.
    static int RegistrationCount();

private:
    friend class LoadEvent;
    enum class OnFailure { Throw, LogAndGoOn };

    template <class... Arguments> static std::array<EventArgument, sizeof...(Arguments)> Pack(Arguments&... arguments) {
        return {EventArgument(arguments)...};
    }
    static EventArguments WithoutSingleNone(EventArguments arguments) {
        return arguments.size() == 1 && arguments[0].IsNone() ? EventArguments() : arguments;
    }
    static void Inspect(EventUse::Role role, EventName name, std::span<const std::string_view> arguments,
                        Priority priority = Priority::Normal) {
        if (s_inspector) s_inspector({role, name.text, arguments, name.where, NameOf(priority)});
    }
    static void Register(EventName name, const EventHandler& handler, Priority priority);
    static void Raise(EventName name, EventArguments arguments, OnFailure onFailure);
};

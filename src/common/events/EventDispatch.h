#pragma once
#include "common/events/EventHandler.h"
#include "common/events/EventUse.h"
#include "engine/text/Strings.h"
#include <source_location>

// The name of an event, with its case. A literal is hashed by the compiler.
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

// The bus of named events, through which senders reach listeners that they do not know:
//   EventDispatch::RegisterInterest("OnEnemyKilled", this, &ScoreTracker::Event_OnEnemyKilled);
//   EventDispatch::GenerateEvent("OnEnemyKilled", enemy, kind);
// Handlers run inside the raise, by priority and then in the order of registration. One that takes another number of
// arguments is skipped, and a single none counts as no argument. EventArgument says which types fit each other.
// A listener that has gone is dropped, whether or not it signed off.
// docs/events.md lists every event with its arguments, and every priority with its reason. The tests hold each use
// against it.
class EventDispatch {
public:
    ENUMERATION(Priority, Highest, High, Normal, Low, Lowest)

    // A second registration of a listener under one name changes nothing.
    template <class Listener, class Operation>
    static void RegisterInterest(EventName name, Listener* listener, Operation handler,
                                 Priority priority = Priority::Normal) {
        Inspect(EventUse::Listening, name, EventUse::ParametersOf(handler), priority);
        Register(name, EventHandler(listener, handler), priority);
    }
    static void UnregisterInterest(EventName name, const Tracked* listener);
    static void UnregisterAllInterest(const Tracked* listener);
    static void ClearDispatcher();

    // A handler's failure ends the delivery and reaches the raiser.
    template <class... Arguments> static void GenerateEvent(EventName name, Arguments&&... arguments) {
        Inspect(EventUse::Raising, name, EventUse::types<Arguments...>);
        Raise(name, Pack(arguments...), OnFailure::Throw);
    }
    // A handler's failure is logged and the next listener has its turn: for saving, where nobody may be left out.
    template <class... Arguments> static void GenerateEventGuarded(EventName name, Arguments&&... arguments) {
        Inspect(EventUse::Raising, name, EventUse::types<Arguments...>);
        Raise(name, Pack(arguments...), OnFailure::LogAndGoOn);
    }
    static bool IsEventAlreadyFiring(EventName name);

    // Tells of every raise before its delivery, and of load notifications: for traces and tests.
    static Listeners<std::string_view, EventArguments>& OnRaised();
    // Is shown every raise and registration of the process: for tests.
    static inline void (*s_inspector)(const EventUse& use) = nullptr;
    // Over all names, of listeners that live: for tests.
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

#pragma once
#include "common/events/EventDispatch.h"

// For LoadEvent::RegisterRoot: After<A, B>() means that the listener reads the save after the classes A and B.
template <class... Roots> struct After {};

// Sends "OnGameDataLoaded" when a save has been loaded. Listeners for this event must register here, not at the
// EventDispatch:
//   LoadEvent::RegisterInterest(this, &Difficulty::Event_OnGameDataLoaded);
class LoadEvent {
public:
    static constexpr std::string_view savegameLoadEventName = "OnGameDataLoaded";

    template <class Listener, class Operation> static void RegisterInterest(Listener* listener, Operation handler) {
        Register(EventHandler(listener, handler), nullptr);
    }
    // Registers a listener that must read the save before all normal listeners, but after the classes in `Earlier`. If
    // one of the classes in `Earlier` is not registered, the new listener is never called.
    template <class Listener, class Operation, class... Earlier>
    static void RegisterRoot(Listener* listener, Operation handler, After<Earlier...> = {}) {
        Register(EventHandler(listener, handler), &root<Listener, Earlier...>);
    }
    static void UnregisterInterest(const Tracked* listener);
    static void ClearDispatcher() { EventDispatch::ClearDispatcher(); }

    // If a handler throws, the exception is logged and the remaining handlers are still called.
    template <class... Arguments> static void GenerateEvent(Arguments&&... arguments) {
        Deliver(EventDispatch::WithoutSingleNone(EventDispatch::Pack(arguments...)));
    }

    // Returns how many classes still have to call RegisterRoot. The save is not loaded before this is 0.
    static int DependencyRootsLeftToStart() { return int(MissingRoots().size()); }
    static std::vector<std::string_view> MissingRoots(); // classes that still have to call RegisterRoot
    static std::vector<std::string_view> RootClasses();

    // Returns the class names of listeners that can't be called yet, because they must come after an unregistered
    // class.
    static std::string GetPendingList();
    // Returns the names of the classes that listen for OnGameDataLoaded, in the order in which they are called. For
    // developers.
    static std::string DebugList();

    // Describes a listener class that reads the save before all normal listeners.
    struct Root {
        Root(std::string_view name, std::initializer_list<std::string_view> after);

        std::string_view name;
        std::vector<std::string_view> after;
    };

private:
    template <class Listener, class... Earlier>
    static inline const Root root{CppName<Listener>(), {CppName<Earlier>()...}};

    static void Register(const EventHandler& handler, const Root* root);
    static void Deliver(EventArguments arguments);
};

#pragma once
#include "common/events/EventDispatch.h"

// Names the roots that must have read the save before another root does.
template <class... Roots> struct After {};

// Delivers "OnGameDataLoaded", which never comes through the EventDispatch: first to the roots, whom others ask while
// they read the save, then to all other listeners in the order of registration.
//   LoadEvent::RegisterInterest(this, &Difficulty::Event_OnGameDataLoaded);
//   LoadEvent::RegisterRoot(this, &StoreContent::Event_OnGameDataLoaded, After<CharacterSaveDataManager>());
class LoadEvent {
public:
    static constexpr std::string_view savegameLoadEventName = "OnGameDataLoaded";

    template <class Listener, class Operation> static void RegisterInterest(Listener* listener, Operation handler) {
        Register(EventHandler(listener, handler), nullptr);
    }
    // The first load waits for every class whose code has this call. A root whose earlier ones do not register is never
    // called, which is logged.
    template <class Listener, class Operation, class... Earlier>
    static void RegisterRoot(Listener* listener, Operation handler, After<Earlier...> = {}) {
        Register(EventHandler(listener, handler), &root<Listener, Earlier...>);
    }
    static void UnregisterInterest(const Tracked* listener);
    static void ClearDispatcher() { EventDispatch::ClearDispatcher(); }

    // A handler's failure is logged and the next listener has its turn.
    template <class... Arguments> static void GenerateEvent(Arguments&&... arguments) {
        Deliver(EventDispatch::WithoutSingleNone(EventDispatch::Pack(arguments...)));
    }

    // The first load waits until this is 0.
    static int DependencyRootsLeftToStart() { return int(MissingRoots().size()); }
    static std::vector<std::string_view> MissingRoots(); // the classes of which none has signed on yet
    static std::vector<std::string_view> RootClasses();

    // For developers: the roots that wait for a dependency in vain; the classes in the order of delivery.
    static std::string GetPendingList();
    static std::string DebugList();

    // One for each class of roots, made when the program starts: so it is known who is still to come.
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

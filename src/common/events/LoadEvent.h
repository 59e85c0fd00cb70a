#pragma once
#include "common/events/EventDispatch.h"

// Delivers "OnGameDataLoaded", which never comes through the EventDispatch: first to the nine root systems, in an order
// that honours their dependencies, then to all other listeners in the order of registration.
//   LoadEvent::RegisterInterest(this, &StoreContent::Event_OnGameDataLoaded, Dependency::CharacterSaveDataManager);
class LoadEvent {
public:
    // A listener is a root if its class bears one of these names.
    ENUMERATION(Dependency, None, AgeGateController, PlayerStats, StoreContent, PowerUpsInventory,
                CharacterSaveDataManager, CharacterState, WheelofFortuneAnalytics, XpSystem,
                VriskEmailRegistrationPlugin)
    static constexpr std::string_view savegameLoadEventName = "OnGameDataLoaded";

    // Only a root's dependencies count. A root whose dependency has not registered is never called.
    template <class Listener, class Operation>
    static void RegisterInterest(Listener* listener, Operation handler, Dependency dependentOf = Dependency::None,
                                 std::initializer_list<Dependency> dependentOfList = {}) {
        Register(EventHandler(listener, handler), dependentOf, dependentOfList);
    }
    static void UnregisterInterest(const Tracked* listener);
    static void ClearDispatcher() { EventDispatch::ClearDispatcher(); }

    // A handler's failure is logged and the next listener has its turn.
    template <class... Arguments> static void GenerateEvent(Arguments&&... arguments) {
        Deliver(EventDispatch::WithoutSingleNone(EventDispatch::Pack(arguments...)));
    }

    // The first load waits until this is 0 or less.
    static int DependencyRootsLeftToStart();

    // For developers: the roots that wait for a dependency in vain; the classes in the order of delivery.
    static std::string GetPendingList();
    static std::string DebugList();

private:
    static void Register(const EventHandler& handler, Dependency dependentOf,
                         std::span<const Dependency> dependentOfList);
    static void Deliver(EventArguments arguments);
};

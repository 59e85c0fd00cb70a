#pragma once
#include "common/messages/Enumerations.h"
#include "online/platform/ServiceCalls.h"

// Builds the game's analytics events.
// Stand-in: steps of the first-time funnel are recorded, each time anew; nothing is sent.
class GameAnalyticsCollector {
public:
    // A resource-given event, or for a loss a resource-used one.
    static void ResourceChanged(ResourceName resource, std::string_view type, std::string_view reason,
                                std::string_view storeID, int total, int change) {
        ServiceCalls::Record({change > 0 ? "ResourceGivenEvent" : "ResourceUsedEvent",
                              {{"resource", ToText(resource)},
                               {"type", std::string(type)},
                               {"reason", std::string(reason)},
                               {"storeID", std::string(storeID)},
                               {"total", std::to_string(total)},
                               {"quantity", std::to_string(std::abs(std::int64_t(change)))}}});
    }
    static void UpgradeCharacterEvent(std::string_view /*characterID*/, std::string_view /*currency*/,
                                      std::string_view /*type*/, int /*price*/, int /*level*/, int /*experience*/,
                                      int /*cardPrice*/, int /*starRings*/, int /*gems*/) {}
    static void AnimalCollectedEvents() {}
    static void SendGrizmekDefeatedEvents() {}
    static void RunEndEvent() {}
    static void PowerUpCollectedEvent(std::string_view /*type*/) {}
    static void RunSpringEvent(std::string_view /*springType*/, std::string_view /*destination*/) {}
    static void ButtonPressedEvent(std::string_view /*name*/, bool /*accepted*/) {}
    static void FtueEvent(std::string step, std::string code, std::string phase) {
        ServiceCalls::Record(
            {"FtueEvent", {{"step", std::move(step)}, {"code", std::move(code)}, {"phase", std::move(phase)}}});
    }
};

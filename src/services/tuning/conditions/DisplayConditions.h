#pragma once
#include <memory>
#include <optional>
#include <string>

class ConditionalHandler;
namespace GameServerAPI {
struct ConditionalHandlerData;
}

// Conditions that decide whether, for example, an offer or an advert may be shown. Some conditions use counters, which
// are kept in the save.
class DisplayConditions {
public:
    // Replaces the conditions, and saves the counters of the new ones under `saveIdentifier`. If `conditions` is empty,
    // the old conditions stay in use, but their counters are no longer saved.
    void Replace(const std::optional<GameServerAPI::ConditionalHandlerData>& conditions, std::string saveIdentifier);
    void Shutdown();
    // Returns nothing if no conditions have ever been set. Call this only once for each decision, because some
    // conditions count the calls.
    std::optional<bool> Evaluate() const;

private:
    std::shared_ptr<ConditionalHandler> m_handler;
};

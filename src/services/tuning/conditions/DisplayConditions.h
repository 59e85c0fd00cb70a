#pragma once
#include <memory>
#include <optional>
#include <string>

class ConditionalHandler;
namespace GameServerAPI {
struct ConditionalHandlerData;
}

// A section's conditions for showing something, whose progress is kept in the save.
class DisplayConditions {
public:
    // Without new conditions the old ones go on answering, but their progress is no longer saved.
    void Replace(const std::optional<GameServerAPI::ConditionalHandlerData>& conditions, std::string saveIdentifier);
    void Shutdown();
    // None if there have never been any. Asking counts as an attempt.
    std::optional<bool> Evaluate() const;

private:
    std::shared_ptr<ConditionalHandler> m_handler;
};

#include "services/tuning/conditions/DisplayConditions.h"
#include "common/messages/schema/ConditionMessages.h"
#include "services/tuning/conditions/ConditionalHandler.h"

void DisplayConditions::Replace(const std::optional<GameServerAPI::ConditionalHandlerData>& conditions,
                                std::string saveIdentifier) {
    Shutdown();
    if (conditions) m_handler = std::make_shared<ConditionalHandler>(*conditions, std::move(saveIdentifier));
}

void DisplayConditions::Shutdown() {
    if (m_handler) m_handler->Shutdown();
}

std::optional<bool> DisplayConditions::Evaluate() const {
    if (!m_handler) return {};
    return m_handler->Evaluate();
}

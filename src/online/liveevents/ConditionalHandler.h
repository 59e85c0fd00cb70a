#pragma once
#include "common/messages/ConditionMessages.h"

// Decides by a set of the server's conditions whether something may be shown. Whoever shows it owns one.
// Stand-in: every set passes, and no progress is saved.
class ConditionalHandler {
public:
    ConditionalHandler(const GameServerAPI::ConditionalHandlerData& /*conditions*/, std::string /*saveIdentifier*/) {}

    bool Evaluate() { return true; }
    void Shutdown() {}
};

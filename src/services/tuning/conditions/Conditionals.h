#pragma once
#include "common/messages/schema/ConditionMessages.h"
#include "core/Engine.h"

// One condition of a ConditionalHandler, which owns it.
class ConditionalBase : public Tracked {
public:
    virtual bool Evaluate() = 0;
    // What the whole set has answered, whether or not this one was asked.
    virtual void OnConditionalsFinalResult(bool /*result*/) {}

    virtual bool SavesData() const { return false; }
    virtual std::string GetSaveData() const { return {}; }
    virtual void SetSaveData(std::string_view /*json*/) {} // what cannot be read starts it anew
};

// One for each block that the message has.
std::map<GameServerAPI::ConditionalHandlerOptions, std::unique_ptr<ConditionalBase>>
MakeConditionals(const GameServerAPI::ConditionalHandlerData& conditions);

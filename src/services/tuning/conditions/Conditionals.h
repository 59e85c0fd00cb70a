#pragma once
#include "common/messages/schema/ConditionMessages.h"
#include "core/Engine.h"

// A condition for showing an offer, an advert or a news item, for example "at most 3 times in 60 minutes". Owned by a
// ConditionalHandler, which combines several conditions.
class ConditionalBase : public Tracked {
public:
    virtual bool Evaluate() = 0;
    // Called with the result of all conditions together, even if this condition was not evaluated.
    virtual void OnConditionalsFinalResult(bool /*result*/) {}

    virtual bool SavesData() const { return false; }
    virtual std::string GetSaveData() const { return {}; }
    // Subclasses that count something override this function to restore their saved counters. Unreadable JSON resets
    // the counters.
    virtual void SetSaveData(std::string_view /*json*/) {}
};

// Creates the conditions that the server has set for showing an offer, an advert or a news item.
std::map<GameServerAPI::ConditionalHandlerOptions, std::unique_ptr<ConditionalBase>>
MakeConditionals(const GameServerAPI::ConditionalHandlerData& conditions);

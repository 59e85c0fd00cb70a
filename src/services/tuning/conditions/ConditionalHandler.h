#pragma once
#include "common/messages/schema/ConditionMessages.h"
#include "core/Engine.h"

class ConditionalBase;
struct ConditionalHandlerSaveData;

// Checks conditions from the server, for example whether an offer may be shown. Some conditions have counters, which
// are stored in the save.
class ConditionalHandler : public Tracked {
public:
    using Option = GameServerAPI::ConditionalHandlerOptions;

    // If `uniqueSaveGameIdentifier` is blank, the counters of the conditions are not saved.
    ConditionalHandler(const GameServerAPI::ConditionalHandlerData& conditions, std::string uniqueSaveGameIdentifier);
    ~ConditionalHandler() override;

    // Returns true if all conditions are met. Call this only once for each decision, because some conditions count the
    // calls.
    bool Evaluate();
    // Stops saving the counters of this handler's conditions. A new handler with the same identifier can then take over
    // the counters. Evaluate still works.
    void Shutdown();

    const std::string& UniqueId() const { return m_uniqueId; }
    const std::string& SaveIdentifier() const { return m_uniqueSaveGameIdentifier; }
    // The ConditionalSerialisation calls LoadProgress and SaveProgress to load and save the counters of the conditions.
    void LoadProgress(const ConditionalHandlerSaveData& record);
    bool SaveProgress(ConditionalHandlerSaveData& record); // false if nothing has been counted since the last save

private:
    ConditionalBase* GetConditionalForSelectedOption(Option option) const;
    bool Passes(Option option);

    const std::string m_uniqueId, m_uniqueSaveGameIdentifier;
    const OptionalList<Option> m_selectedOptions;
    std::map<Option, std::unique_ptr<ConditionalBase>> m_conditionals;
    bool m_requiresSaving = false;
};

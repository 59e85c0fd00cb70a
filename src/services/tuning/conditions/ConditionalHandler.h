#pragma once
#include "common/messages/schema/ConditionMessages.h"
#include "core/Engine.h"

class ConditionalBase;
struct ConditionalHandlerSaveData;

// Decides by a set of the server's conditions whether something may be shown. Whoever shows it owns one, and names an
// identifier under which what the conditions count is saved; the next handler of that name goes on from there.
class ConditionalHandler : public Tracked {
public:
    using Option = GameServerAPI::ConditionalHandlerOptions;

    // With a blank identifier nothing is saved.
    ConditionalHandler(const GameServerAPI::ConditionalHandlerData& conditions, std::string uniqueSaveGameIdentifier);
    ~ConditionalHandler() override;

    // Whether all selected conditions pass. Asking counts as an attempt, and a yes as a showing.
    bool Evaluate();
    // Gives its identifier up, before a successor is made. It goes on answering.
    void Shutdown();

    // For the ConditionalSerialisation.
    const std::string& UniqueId() const { return m_uniqueId; }
    const std::string& SaveIdentifier() const { return m_uniqueSaveGameIdentifier; }
    void LoadProgress(const ConditionalHandlerSaveData& record);
    bool SaveProgress(ConditionalHandlerSaveData& record); // false if nothing has been counted since the last time

private:
    ConditionalBase* GetConditionalForSelectedOption(Option option) const;
    bool Passes(Option option);

    const std::string m_uniqueId, m_uniqueSaveGameIdentifier;
    const OptionalList<Option> m_selectedOptions;
    std::map<Option, std::unique_ptr<ConditionalBase>> m_conditionals;
    bool m_requiresSaving = false;
};

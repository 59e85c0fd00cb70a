#include "services/tuning/conditions/ConditionalHandler.h"
#include "common/messages/EnumExtentions.h"
#include "core/logging/QVOutput.h"
#include "services/tuning/conditions/ConditionalSerialisation.h"
#include "services/tuning/conditions/Conditionals.h"

using GameServerAPI::EnumExtentions::GetString;

ConditionalHandler::ConditionalHandler(const GameServerAPI::ConditionalHandlerData& conditions,
                                       std::string uniqueSaveGameIdentifier)
    : m_uniqueId(conditions.uniqueId.value_or("")), m_uniqueSaveGameIdentifier(std::move(uniqueSaveGameIdentifier)),
      m_selectedOptions(conditions.selectedOptions), m_conditionals(MakeConditionals(conditions)) {
    Shared<ConditionalSerialisation>().RegisterConditionalHandler(*this);
}

ConditionalHandler::~ConditionalHandler() { Shutdown(); }

void ConditionalHandler::Shutdown() {
    if (auto* serialisation = SharedIfMade<ConditionalSerialisation>())
        serialisation->UnregisterConditionalHandler(*this);
}

bool ConditionalHandler::Evaluate() {
    if (!m_selectedOptions) return false;
    const bool result = std::ranges::all_of(*m_selectedOptions, [this](Option option) { return Passes(option); });
    for (const Option option : *m_selectedOptions)
        if (ConditionalBase* conditional = GetConditionalForSelectedOption(option))
            conditional->OnConditionalsFinalResult(result);
    return result;
}

bool ConditionalHandler::Passes(Option option) {
    if (ConditionalBase* conditional = GetConditionalForSelectedOption(option)) {
        m_requiresSaving |= conditional->SavesData();
        return conditional->Evaluate();
    }
    if (NameOf(option).empty()) QVOutput::LogError("Selected option {} has not been implemented.", GetString(option));
    else
        QVOutput::LogError("The conditional payload with ID {} has the option {} selected, but is missing the data "
                           "representation. Ensure that for every option selected, the server payload has the correct "
                           "block of data filled in, and the client type has been hooked up to the enum.",
                           m_uniqueId, GetString(option));
    return false;
}

ConditionalBase* ConditionalHandler::GetConditionalForSelectedOption(Option option) const {
    const auto found = m_conditionals.find(option);
    return found == m_conditionals.end() ? nullptr : found->second.get();
}

// Replaces the counters of all conditions by the saved counters. Resets the counters of a condition that is missing in
// `record`, because its present counters may come from another save.
void ConditionalHandler::LoadProgress(const ConditionalHandlerSaveData& record) {
    m_requiresSaving = false;
    for (const auto& [option, conditional] : m_conditionals) conditional->SetSaveData({});
    for (const auto& [option, text] : record.m_conditionals)
        if (ConditionalBase* conditional = GetConditionalForSelectedOption(option)) conditional->SetSaveData(text);
}

bool ConditionalHandler::SaveProgress(ConditionalHandlerSaveData& record) {
    if (!std::exchange(m_requiresSaving, false)) return false;
    record = {.m_id = m_uniqueSaveGameIdentifier};
    // Loop over m_conditionals, and not over m_selectedOptions, which may contain an option twice.
    for (const auto& [option, conditional] : m_conditionals)
        if (conditional->SavesData() && std::ranges::count(*m_selectedOptions, option) > 0)
            record.m_conditionals.push_back({option, conditional->GetSaveData()});
    return true;
}

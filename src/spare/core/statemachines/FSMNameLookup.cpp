/*
 * Derives ids from a hash of the name and stores each pair in one shared table, so that ids can be
 * turned back into names.
 */
#include "spare/core/statemachines/FSMNameLookup.h"
#include "core/QVCRC32.h"
#include "core/logging/QVOutput.h"

namespace Quovell {

int FSMNameLookup::ConvertNameToId(std::string_view name) {
    if (name.empty()) return DefaultId;
    // If two names both hash to 7, the first gets 7 and the second 8. A known name finds its own
    // entry again.
    auto& names = Shared<FSMNameLookup>().m_names;
    // If two names have the same hash, the later one gets the next free id.
    for (std::uint32_t id = QVCRC32::Generate(name, QVCRC32::Case::AsIs);; ++id)
        if (id != DefaultId && names.try_emplace(int(id), name).first->second == name) return int(id);
}

std::string FSMNameLookup::LookupNameUsingId(int id) {
    if (id == DefaultId) return {};
    const auto& names = Shared<FSMNameLookup>().m_names;
    if (const auto found = names.find(id); found != names.end()) return found->second;
    QVOutput::LogError("Failed to find FSM name given id {}. Returning 'unknown'.", id);
    return "unknown";
}

// Without a node and a state machine, the variable `speed` becomes `null_null_speed`.
std::string FSMVarName::ConvertToString() const {
    const auto part = [](int id) { return id ? FSMNameLookup::LookupNameUsingId(id) : "null"; };
    return fmt::format("{}_{}_{}", part(fsmId), part(nodeId), FSMNameLookup::LookupNameUsingId(nameId));
}

}

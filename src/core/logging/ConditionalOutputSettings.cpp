/*
 * Decides a category's default state: an entry for its full name in DefaultLogStateOverrides wins,
 * otherwise DefaultLogState applies.
 */
#include "core/logging/ConditionalOutputSettings.h"

namespace Quovell {

REGISTER_TYPE(ConditionalOutputSettings);

bool ConditionalOutputSettings::GetDefaultLogState(std::string_view category) const {
    const LogStates overrides = DefaultLogStateOverrides();
    const auto found = overrides.find(category);
    return found == overrides.end() ? DefaultLogState() : found->second;
}

}

/*
 * Accepts a GUID only as hyphenated hexadecimal groups of 8, 4, 4, 4 and 12 digits, and stores a
 * new one otherwise.
 */
#include "spare/core/statemachines/FSMDefinition.h"
#include "engine/text/Numbers.h"
#include "engine/text/Strings.h"

const std::string& Quovell::FSMClassFactory::NodeMetadata::GetGuid() {
    constexpr std::size_t digits[] = {8, 4, 4, 4, 12};
    const auto fits = [](const std::string& group, std::size_t count) {
        return group.size() == count && ParseHex(group);
    };
    if (!std::ranges::equal(Split(Guid, '-'), digits, fits)) Guid = NewGuid();
    return Guid;
}

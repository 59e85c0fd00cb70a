#include "progress/liveevents/effects/EventTexts.h"
#include "common/localisation/StringTable.h"

namespace ZoltVrisk::Server {

std::string GetEventLocalisationString(std::string_view pattern, const std::optional<std::string>& identifier) {
    return StringTable::GetString(fmt::format(fmt::runtime(pattern), identifier.value_or("")));
}

}

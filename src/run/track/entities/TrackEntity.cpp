#include "run/track/entities/TrackEntity.h"

std::string TrackEntity::ToString(Kind mask) {
    std::vector<std::string_view> names;
    for (const Enumeration::Member& member : EnumerationOf<Kind>().Members())
        if (HasFlag(mask, Kind(member.value))) names.push_back(member.name);
    return names.empty() ? "[empty]" : fmt::format("[{}]", fmt::join(names, "|"));
}

std::string TrackEntity::ToString() const {
    return fmt::format("type {} in lane {}", ToText(m_instanceKind), NameOf(m_lane));
}

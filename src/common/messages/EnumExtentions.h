#pragma once
#include "engine/base/Enumeration.h"
#include "engine/text/Numbers.h"

namespace GameServerAPI::EnumExtentions {

// Returns the name of an enumeration value, such as "Magnet". A value without a name becomes a hexadecimal number, such
// as "0x00000011".
template <engine::NamedEnumeration E> std::string GetString(E value) {
    const std::string_view name = engine::NameOf(value);
    return name.empty() ? "0x" + engine::ToHexText(std::uint32_t(value), 8) : std::string(name);
}

}

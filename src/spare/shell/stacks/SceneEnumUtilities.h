#pragma once
#include "shell/stacks/MenuEnums.h"

// For tools: the name of the file that a page would have as a scene of its own. None for what is no page.
namespace SceneEnumUtilities {

inline std::optional<std::string> ConvertEnumToScene(MenuEnums page) {
    const std::string_view name = engine::NameOf(page);
    if (page == MenuEnums::none || name.empty()) return {};
    return "s_" + std::string(name) + ".yaml";
}

inline std::optional<std::string> ConvertEnumToScene(std::string_view name) {
    return ConvertEnumToScene(engine::ParseEnumeration<MenuEnums>(name).value_or(MenuEnums::none));
}

}

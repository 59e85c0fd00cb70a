#pragma once
#include "shell/stacks/MenuEnums.h"

// Converts a page to the name of a scene file, for tools: menu_main becomes "s_menu_main.yaml". Returns nothing for an
// unknown page.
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

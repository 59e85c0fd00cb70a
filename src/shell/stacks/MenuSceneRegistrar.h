#pragma once
#include "core/Engine.h"
#include "shell/stacks/MenuEnums.h"

class MenuRoot;

// Knows the page of each id. Pages enter themselves when they start.
class MenuSceneRegistrar {
public:
    // A second page of one id is an error, and the first stays.
    static void RegisterAvailableMenu(MenuEnums page, Ref<MenuRoot> root);
    static void UnregisterAvailableMenu(MenuEnums page);
    static Ref<MenuRoot> GetMenuRootFromEnum(MenuEnums page);
    static std::vector<std::string> GetAllRegisteredKeys();

private:
    std::vector<std::pair<MenuEnums, Ref<MenuRoot>>> m_registeredMenuScenes;
};

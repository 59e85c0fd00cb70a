#pragma once
#include "core/Engine.h"
#include "shell/stacks/MenuEnums.h"

class MenuRoot;

// Finds a menu page by its id. Pages register themselves when they start.
class MenuSceneRegistrar {
public:
    // If two pages have the same id, logs an error and keeps the first.
    static void RegisterAvailableMenu(MenuEnums page, Ref<MenuRoot> root);
    static void UnregisterAvailableMenu(MenuEnums page);
    static Ref<MenuRoot> GetMenuRootFromEnum(MenuEnums page);
    static std::vector<std::string> GetAllRegisteredKeys();

private:
    std::vector<std::pair<MenuEnums, Ref<MenuRoot>>> m_registeredMenuScenes;
};

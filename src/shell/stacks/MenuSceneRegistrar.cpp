#include "shell/stacks/MenuSceneRegistrar.h"
#include "core/logging/QVOutput.h"
#include "shell/stacks/MenuRoot.h"

void MenuSceneRegistrar::RegisterAvailableMenu(MenuEnums page, Ref<MenuRoot> root) {
    if (GetMenuRootFromEnum(page)) return QVOutput::LogError(fmt::format("There is a page {} already", ToText(page)));
    // Remove any entry of a destroyed MenuRoot that had the id `page`.
    UnregisterAvailableMenu(page);
    Shared<MenuSceneRegistrar>().m_registeredMenuScenes.emplace_back(page, root);
}

void MenuSceneRegistrar::UnregisterAvailableMenu(MenuEnums page) {
    std::erase_if(Shared<MenuSceneRegistrar>().m_registeredMenuScenes,
                  [page](const auto& entry) { return entry.first == page; });
}

Ref<MenuRoot> MenuSceneRegistrar::GetMenuRootFromEnum(MenuEnums page) {
    for (const auto& [id, root] : Shared<MenuSceneRegistrar>().m_registeredMenuScenes)
        if (id == page) return root;
    return {};
}

std::vector<std::string> MenuSceneRegistrar::GetAllRegisteredKeys() {
    std::vector<std::string> names;
    for (const auto& [id, root] : Shared<MenuSceneRegistrar>().m_registeredMenuScenes) names.push_back(ToText(id));
    return names;
}

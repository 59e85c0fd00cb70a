/*
 * Gathers the screens of the interface scene below tagged holder objects, one tag for each kind of
 * screen, and turns asset paths into paths in the content package.
 */
#include "spare/app/boot/GuiLoader.h"
#include "engine/io/Folders.h"
#include "shell/stacks/DialogRoot.h"
#include "shell/stacks/MenuRoot.h"
#include "shell/stacks/OverlayRoot.h"

REGISTER_TYPE(GuiLoader);

namespace {

// Without a holder, the screens stay where they are. Scale and position are reset after the move,
// so that they count relative to the new parent.
template <class Root> void GatherBelow(std::string_view tag) {
    const Ref<Object> holder = Scene::FindByTag(tag);
    if (!holder) return;
    for (const Ref<Root> screen : Scene::FindAll<Root>()) {
        Object& object = screen->GetObject();
        object.SetParent(holder, Keep::Local);
        object.SetLocalScale(Vector3(1));
        object.SetLocalPosition(Vector3(0));
    }
}

}

void GuiLoader::ReparentGuiPages() {
    GatherBelow<MenuRoot>("Menu Root");
    GatherBelow<DialogRoot>("Dialog Root");
    GatherBelow<OverlayRoot>("Overlay Root");
}

std::string GuiLoader::AssetPathToSystemPath(std::string_view assetPath) {
    constexpr std::string_view root = "Assets";
    // The prefix is cut by length alone, so the path must start with it. The minimum keeps substr
    // from throwing on a shorter path: "ui" gives just the package folder.
    return Folders::Package() + std::string(assetPath.substr(std::min(root.size(), assetPath.size())));
}

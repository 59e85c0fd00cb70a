#pragma once
#include "core/systems/MonoSingleton.h"

// Helpers for developers who arrange the interface scene. The game itself doesn't use them.
class GuiLoader : public MonoSingleton<GuiLoader> {
public:
    // Moves all pages below the object tagged "Menu Root", dialogs below "Dialog Root" and overlays below "Overlay
    // Root".
    static void ReparentGuiPages();
    // Returns the path of an asset in the content package: "Assets/ui/page" becomes "<package folder>/ui/page".
    static std::string AssetPathToSystemPath(std::string_view assetPath);

    DESCRIBE(GuiLoader, MonoSingleton<GuiLoader>)
};

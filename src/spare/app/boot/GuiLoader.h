#pragma once
#include "core/systems/MonoSingleton.h"

// Helps whoever arranges the interface scene; the game itself does not need it.
class GuiLoader : public MonoSingleton<GuiLoader> {
public:
    // Gathers all pages, dialogs and overlays below the objects tagged "Menu Root", "Dialog Root" and "Overlay Root".
    static void ReparentGuiPages();
    // "Assets/ui/page" lies at "ui/page" in the package's folder.
    static std::string AssetPathToSystemPath(std::string_view assetPath);

    DESCRIBE(GuiLoader, MonoSingleton<GuiLoader>)
};

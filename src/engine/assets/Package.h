#pragma once
#include "engine/assets/AssetBundle.h"

// The bundle that comes with the program and is always loaded. It contains settings, scenes and resources.
namespace engine::Package {

inline constexpr std::string_view fileName = "package"; // in the folder Folders::Package()
// Names of two data entries in the package: the settings of content/settings.yaml, and the list of all bundles with
// their contents.
inline constexpr std::string_view settingsNote = "settings", directoryNote = "directory";

// Opens the package and applies its WorldSettings. Later calls only return the open package, so call this wherever the
// package is needed.
Result<Ref<AssetBundle>> Open();

// Loads the scene, template or asset with this name, for tests and previews. A scene is loaded only in a later frame.
Result<Ref<Tracked>> LoadAnything(std::string_view name);

void LoadInto(void* reference, const Shape& shape, std::string_view name);
// Loads an asset, a template (T = Object) or a component on a template's root. If nothing is found, logs an error and
// returns null.
template <class T> Ref<T> Load(std::string_view name) {
    Ref<T> found;
    LoadInto(&found, ShapeOf<Ref<T>>(), name);
    return found;
}

}

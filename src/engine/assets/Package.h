#pragma once
#include "engine/assets/AssetBundle.h"

// The bundle that comes with the program and is always loaded: settings, packaged scenes and resources.
namespace engine::Package {

inline constexpr std::string_view fileName = "package"; // in the package folder
// Its notes: what content/settings.yaml says, and which bundle holds what.
inline constexpr std::string_view settingsNote = "settings", directoryNote = "directory";

// Opens it and applies the world's settings, once. Whatever needs the package calls this itself.
Result<Ref<AssetBundle>> Open();

// For tests and for looking at one thing: loads the Scene, template or asset of this name, after opening the bundle
// that holds it and those that it refers to. A scene is on its way, as after LoadScene.
Result<Ref<Tracked>> LoadAnything(std::string_view name);

void LoadInto(void* reference, const Shape& shape, std::string_view name);
// The same for an asset, a template or a component at a template's root. What is missing is logged as an error.
template <class T> Ref<T> Load(std::string_view name) {
    Ref<T> found;
    LoadInto(&found, ShapeOf<Ref<T>>(), name);
    return found;
}

}

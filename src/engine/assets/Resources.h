#pragma once
#include "engine/base/Asset.h"
#include <string_view>
#include <vector>

// Access to content/resources, which is always available. Paths are relative to this folder, without extension.
namespace engine::Resources {

inline constexpr std::string_view folder = "resources/";

void LoadInto(void* reference, const Shape& shape, std::string_view path);
// Loads an asset, a template (T = Object) or a component on a template's root. Returns null if there is none, without
// an error.
template <class T> Ref<T> Load(std::string_view path) {
    Ref<T> found;
    LoadInto(&found, ShapeOf<Ref<T>>(), path);
    return found;
}

// Loads all assets of a class and its subclasses, from the whole package.
std::vector<Ref<Asset>> LoadAll(const Type& type);
template <class T> std::vector<Ref<T>> LoadAll() {
    std::vector<Ref<T>> found;
    for (const Ref<Asset>& asset : LoadAll(T::s_type)) found.push_back(asset.As<T>());
    return found;
}

// Unloads a resource with everything else at its path, such as a sprite with its picture. It can be loaded again.
void Unload(Ref<Tracked> resource);

}

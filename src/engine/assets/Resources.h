#pragma once
#include "engine/base/Asset.h"
#include <string_view>
#include <vector>

// What lies in content/resources: always there, and found by its path from that folder, without extension.
namespace engine::Resources {

inline constexpr std::string_view folder = "resources/";

void LoadInto(void* reference, const Shape& shape, std::string_view path);
// An asset, a template as Object, or a component at a template's root. None, and no error, if there is no such.
template <class T> Ref<T> Load(std::string_view path) {
    Ref<T> found;
    LoadInto(&found, ShapeOf<Ref<T>>(), path);
    return found;
}

// All assets of a class or its subclasses, wherever they lie in the package.
std::vector<Ref<Asset>> LoadAll(const Type& type);
template <class T> std::vector<Ref<T>> LoadAll() {
    std::vector<Ref<T>> found;
    for (const Ref<Asset>& asset : LoadAll(T::s_type)) found.push_back(asset.As<T>());
    return found;
}

// Together with all at its path, as a sprite with its picture. It can be loaded again.
void Unload(Ref<Tracked> resource);

}

#pragma once
#include "core/Engine.h"

namespace engine {
class Material;
class Mesh;
}

// Functions to find, create and sort scene objects.
namespace Quovell::ObjectUtils {

constexpr Include IncludeIf(bool inactive) { return inactive ? Include::Inactive : Include::Active; }

// Searches all scenes.
template <class T> Ref<T> FindObjectOfType(bool includeDisabled = false) {
    return Scene::FindFirst<T>(IncludeIf(includeDisabled));
}
template <class T> std::vector<Ref<T>> FindObjectsOfType(bool includeDisabled = false) {
    return Scene::FindAll<T>(IncludeIf(includeDisabled));
}
template <class T> std::vector<Ref<T>> GetAllObjectsOfTypeFromScene(const Scene& scene, bool includeInactive = false) {
    std::vector<Ref<T>> found;
    for (const Ref<Object>& root : scene.Roots())
        if (includeInactive || root->Active())
            for (const Ref<T>& one : root->FindAllBelow<T>(IncludeIf(includeInactive))) found.push_back(one);
    return found;
}

// Returns all objects, components and assets, including inactive ones and those of templates.
std::vector<Ref<Tracked>> EverythingLoaded();
template <class T> std::vector<Ref<T>> FindObjectsOfTypeAll() {
    std::vector<Ref<T>> found;
    for (const Ref<Tracked>& loaded : EverythingLoaded())
        if (const Ref<T> one = loaded.As<T>()) found.push_back(one);
    return found;
}
template <class T> Ref<T> FindByName(std::string_view name) {
    if (name.empty()) return nullptr;
    for (const Ref<T>& one : FindObjectsOfTypeAll<T>())
        if (one->Name() == name) return one;
    return nullptr;
}
template <class T> Ref<T> FindByNameSafe(std::string_view name) { return FindByName<T>(name); }

// Searches the object itself and everything below it, active or not.
template <class T> Ref<T> GetComponentInChildren(const Object& source) {
    return source.FindBelow<T>(Include::Inactive);
}
template <class T> Ref<T> GetComponentInSelfOrChildren(const Object& source) {
    return GetComponentInChildren<T>(source);
}
// Searches the object itself and everything above it, active or not.
template <class T> Ref<T> GetComponentInSelfOrParent(const Object& source) { return source.FindAbove<T>(); }
// Searches everything above the object, active or not, but not the object itself.
template <class T> Ref<T> GetComponentInParent(const Object& source) {
    return source.Parent() ? source.Parent()->FindAbove<T>() : nullptr;
}
template <class T> Ref<T> FindComponentInTree(const Object& source) {
    const Ref<T> below = GetComponentInChildren<T>(source);
    return below ? below : GetComponentInParent<T>(source);
}
template <class T> Ref<T> FindComponentInTree(const Component& source) {
    return FindComponentInTree<T>(source.GetObject());
}
template <class T> std::vector<Ref<T>> GetComponentsInChildrenNonRecursive(const Object& source, bool includeInactive) {
    std::vector<Ref<T>> found;
    for (const Ref<Object>& child : source.Children())
        if (const Ref<T> one = child->Find<T>(); one && (includeInactive || child->SwitchedOn())) found.push_back(one);
    return found;
}
Ref<Object> FindInChildren(const Object& source, std::string_view name);
Ref<Object> FindTagInChildren(const Object& source, std::string_view tag);

// Copies a template, and keeps its local position, rotation and scale.
inline Object& SpawnPrefab(const Object& prefab, Ref<Object> parent) { return prefab.Copy(parent); }
// Copies a template to a position and rotation in the world.
inline Object& SpawnPrefab(const Object& prefab, const Vector3& location, const Quaternion& rotation,
                           Ref<Object> parent) {
    return prefab.Copy(location, rotation, parent);
}
template <std::derived_from<Component> T> T& SpawnPrefab(const T& prefab, const auto&... placement) {
    return CopyOf(prefab, placement...);
}

// Adds the component if the object has none. Returns true if it was added.
template <class T> bool EnsureComponent(Object& object) {
    if (object.Find<T>()) return false;
    object.Add<T>();
    return true;
}
// Adds a component of the same class as `original`. Copies the fields that DESCRIBE lists in that class, but not those
// of its base classes.
Component& AddCopyOf(const Component& original, Object& destination);
template <class T> Ref<T> CopyComponent(const Component& original, Object& destination) {
    return Ref(AddCopyOf(original, destination)).As<T>();
}
void AddMeshFilterAndRenderer(Object& parent, Ref<Mesh> mesh, Ref<Material> material, int sortOrder);

// Does nothing if the object is null or the layer does not exist.
void SetLayerRecursively(Ref<Object> object, int layerId);
void SetLayerRecursively(Ref<Object> object, std::string_view layerName);
void SetChildrenActive(Object& object, bool active);
void DestroyChildren(Object& object);
void SortChildrenByName(Object& container);

// Calls `callback` for all objects at one depth below `parent`. Depth 0 means its direct children.
void ActionForEachChildAtDepth(const Object& parent, const std::function<void(Object&)>& callback, int targetDepth,
                               bool ignoreIfParentInactive = true, int currentDepth = 0);
// Appends everything below `parent`, each object after its own children.
void GetAllChildren_LeafFirst(const Object& parent, std::vector<Ref<Object>>& list);

inline std::string GetGameObjectPath(const Object& object) { return object.Path(); }
int GetDepthInHierarchy(const Object& object); // 0 for a root
// Compares by scene, and then by the order of a depth-first search.
std::strong_ordering GameObjectsHierarchySort(const Object& first, const Object& second);
// Returns a number for sorting the objects of a scene in the order of a depth-first search. The order is reliable only
// if no object has more than 9 children.
double GetGlobalHierarchyIndex(const Object& object);

}

// The "WithAssert" functions don't check anything: they return null if there is no such component.
namespace Quovell::GameObjectExtensions {

template <class T> Ref<T> GetComponentWithAssert(const Object& object) { return object.Find<T>(); }
template <class T> Ref<T> GetComponentInParentWithAssert(const Object& object) {
    return object.FindAbove<T>(Include::Active);
}
template <class T> Ref<T> GetComponentInChildrenWithAssert(const Object& object, bool includeInactive = false) {
    return object.FindBelow<T>(ObjectUtils::IncludeIf(includeInactive));
}
template <class T> T& GetOrAddComponent(Object& object) { return object.FindOrAdd<T>(); }

}

namespace Quovell::ComponentExtensions {

template <class T> Ref<T> GetComponentWithAssert(const Component& component) { return component.GetObject().Find<T>(); }
template <class T> Ref<T> GetComponentInParentWithAssert(const Component& component) {
    return GameObjectExtensions::GetComponentInParentWithAssert<T>(component.GetObject());
}
template <class T> Ref<T> GetComponentInChildrenWithAssert(const Component& component, bool includeInactive = false) {
    return GameObjectExtensions::GetComponentInChildrenWithAssert<T>(component.GetObject(), includeInactive);
}

}

#pragma once
#include "core/Engine.h"

namespace engine {
class Camera;
}

// Helpers for the transforms, parents and children of scene objects.
namespace Quovell::TransformUtils {

void ResetTransformToIdentity(Object& object);
void CopyLocalTransform(Object& to, const Object& from);
inline void ParentAndRetainLocalTransform(Object& child, Ref<Object> parent) { child.SetParent(parent, Keep::Local); }
// True if the object or one of its ancestors has a scale of 0 along all axes.
bool HasZeroScale(const Object& object);

// Returns the union of the rectangles of the element and all objects below it. Each rectangle is relative to its own
// object, so the positions of the objects are ignored.
Rect CalculateBoundingRect(const Object& element);
// Empty if the element has no Rectangle.
Rect CalculateScreenRect(const Object& element, const Camera& camera);

inline bool IsParentOf(const Object& parent, const Object& child) { return &parent != &child && child.IsBelow(parent); }
// Returns the names of the object's ancestors and the object's own name, such as "Page/SafeZone/Title".
inline std::string GetSceneHierarchy(const Object& object) { return object.Path(); }
// Returns the path of the parent with a slash at its end, such as "Page/SafeZone/".
inline std::string GetParentsSceneHierarchy(const Object& object) {
    return object.Parent() ? object.Parent()->Path() + "/" : "";
}

template <class T> void GetImmediateChildrenOfType(const Object& parent, std::vector<Ref<T>>& children) {
    children.clear();
    for (Ref<Object> child = parent.FirstChild(); child; child = child->NextSibling())
        if (const Ref<T> component = child->Find<T>()) children.push_back(component);
}
// Sorts the children that have a component of type T, and puts them before all other children. `isLess` compares two of
// these components.
template <class T> void SortImmediateChildrenOfType(Object& parent, const auto& isLess, std::vector<Ref<T>>& scratch) {
    GetImmediateChildrenOfType(parent, scratch);
    std::ranges::stable_sort(scratch, [&](const Ref<T>& a, const Ref<T>& b) { return isLess(*a, *b); });
    for (int place = 0; const Ref<T>& child : scratch) child->GetObject().SetSiblingIndex(place++);
}

}

namespace TransformUtils = Quovell::TransformUtils;

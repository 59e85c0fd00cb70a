#pragma once
#include "core/Engine.h"

namespace engine {
class Camera;
}

// Helpers on the placement and the family of scene objects.
namespace Quovell::TransformUtils {

void ResetTransformToIdentity(Object& object);
void CopyLocalTransform(Object& to, const Object& from);
inline void ParentAndRetainLocalTransform(Object& child, Ref<Object> parent) { child.SetParent(parent, Keep::Local); }
// Whether it, or an object above it, is scaled to nothing along all axes.
bool HasZeroScale(const Object& object);

// Both give an empty rectangle for an object that is no element of a screen.
// The first goes around its own rectangle and all below it, each as it lies in its own space.
Rect CalculateBoundingRect(const Object& element);
Rect CalculateScreenRect(const Object& element, const Camera& camera);

// Or any ancestor.
inline bool IsParentOf(const Object& parent, const Object& child) { return &parent != &child && child.IsBelow(parent); }
// Of C below B below A: "A/B/C" and "A/B/".
inline std::string GetSceneHierarchy(const Object& object) { return object.Path(); }
inline std::string GetParentsSceneHierarchy(const Object& object) {
    return object.Parent() ? object.Parent()->Path() + "/" : "";
}

template <class T> void GetImmediateChildrenOfType(const Object& parent, std::vector<Ref<T>>& children) {
    children.clear();
    for (Ref<Object> child = parent.FirstChild(); child; child = child->NextSibling())
        if (const Ref<T> component = child->Find<T>()) children.push_back(component);
}
// Puts the children that have a T first, in the order of isLess(const T&, const T&).
template <class T> void SortImmediateChildrenOfType(Object& parent, const auto& isLess, std::vector<Ref<T>>& scratch) {
    GetImmediateChildrenOfType(parent, scratch);
    std::ranges::stable_sort(scratch, [&](const Ref<T>& a, const Ref<T>& b) { return isLess(*a, *b); });
    for (int place = 0; const Ref<T>& child : scratch) child->GetObject().SetSiblingIndex(place++);
}

}

namespace TransformUtils = Quovell::TransformUtils;

/*
 * Searches, copies, changes and orders objects of the scene tree. The searches by name and tag
 * share one walk that includes inactive objects, and most changes to subtrees recurse through the
 * child lists. Two sort keys exist for the order of the hierarchy: an exact list of sibling
 * indices, and a single number that is less exact.
 */
#include "core/scene/ObjectUtils.h"
#include "engine/graphics/renderers/MeshRenderer.h"
#include "engine/scene/WorldSettings.h"

namespace Quovell::ObjectUtils {
namespace {

Ref<Object> FirstBelow(const Object& source, const auto& matches) {
    Ref<Object> found;
    source.Walk(Include::Inactive, [&](Object& object) {
        if (matches(object)) found = object;
        // This is true only while nothing is found, which tells the walk whether to go on.
        return !found;
    });
    return found;
}

// Returns the number of the scene, followed by the sibling indices of all objects from the root down to this one.
std::vector<int> PlacesDownTo(const Object& object) {
    // An object without a scene gets -1 in front. A child with index 1 below the root with index 2
    // in scene 0 gives {0, 2, 1}.
    std::vector<int> places = object.Parent() ? PlacesDownTo(*object.Parent())
                                              : std::vector{object.GetScene() ? object.GetScene()->Number() : -1};
    places.push_back(object.SiblingIndex());
    return places;
}

}

std::vector<Ref<Tracked>> EverythingLoaded() {
    std::vector<Ref<Tracked>> all;
    const auto take = [&](Object& object) {
        all.emplace_back(object);
        all.insert(all.end(), object.Components().begin(), object.Components().end());
        return true;
    };
    Scene::WalkAll(Include::Inactive, take);
    for (const Ref<Object>& root : Scene::Templates()) root->Walk(Include::Inactive, take);
    for (const Ref<Asset>& asset : Asset::All()) all.emplace_back(asset);
    return all;
}

Ref<Object> FindInChildren(const Object& source, std::string_view name) {
    return FirstBelow(source, [&](const Object& object) { return object.Name() == name; });
}

Ref<Object> FindTagInChildren(const Object& source, std::string_view tag) {
    return FirstBelow(source, [&](const Object& object) { return object.Tag() == tag; });
}

Component& AddCopyOf(const Component& original, Object& destination) {
    // The copy is made from the runtime type of the original, so the member list below fits both
    // objects.
    Component& copy = destination.Add(original.GetType());
    void* from = DescribedPart(const_cast<Component&>(original));
    for (const Member& member : original.GetType().members)
        if (member.IsField()) member.shape().copy(member.field(DescribedPart(copy)), member.field(from));
    // The loop writes the fields directly, not through setters, so the copy has to be told
    // afterwards that its values changed.
    copy.NoteValuesWritten();
    return copy;
}

void AddMeshFilterAndRenderer(Object& parent, Ref<Mesh> mesh, Ref<Material> material, int sortOrder) {
    MeshRenderer& renderer = parent.Add<MeshRenderer>();
    renderer.SetMesh(mesh);
    renderer.SetMaterial(material);
    renderer.SetSortingOrder(sortOrder);
}

void SetLayerRecursively(Ref<Object> object, int layerId) {
    // The recursion passes through this check too, so a null child is skipped.
    if (!object || !LayerMask::All().Has(layerId)) return;
    object->SetLayer(layerId);
    for (const Ref<Object>& child : object->Children()) SetLayerRecursively(child, layerId);
}

void SetLayerRecursively(Ref<Object> object, std::string_view layerName) {
    SetLayerRecursively(object, LayerNamed(layerName));
}

void SetChildrenActive(Object& object, bool active) {
    for (const Ref<Object>& child : object.Children())
        if (child) child->SetActive(active);
}

void DestroyChildren(Object& object) {
    // The loop runs over a local list, so destroying a child can't disturb the iteration. The last
    // child goes first.
    const PooledList<Ref<Object>> children = object.Children();
    for (auto child = children.rbegin(); child != children.rend(); ++child) (*child)->Destroy();
}

void SortChildrenByName(Object& container) {
    PooledList<Ref<Object>> children = container.Children();
    // A stable sort keeps the present order of children that have the same name.
    std::ranges::stable_sort(children, [](Ref<Object> a, Ref<Object> b) { return a->Name() < b->Name(); });
    // Moving each child to the end in sorted order leaves the whole list sorted: C, A, B becomes
    // C, B, A, then C, A, B, then A, B, C.
    for (const Ref<Object>& child : children) child->MoveLast();
}

void ActionForEachChildAtDepth(const Object& parent, const std::function<void(Object&)>& callback, int targetDepth,
                               bool ignoreIfParentInactive, int currentDepth) {
    for (const Ref<Object>& child : parent.Children()) {
        if (!child) continue;
        // An inactive child at the target depth still gets the callback. The flag only stops the
        // descent through inactive objects above that depth.
        if (currentDepth == targetDepth) callback(*child);
        else if (!ignoreIfParentInactive || child->SwitchedOn())
            ActionForEachChildAtDepth(*child, callback, targetDepth, ignoreIfParentInactive, currentDepth + 1);
    }
}

void GetAllChildren_LeafFirst(const Object& parent, std::vector<Ref<Object>>& list) {
    for (const Ref<Object>& child : parent.Children()) {
        GetAllChildren_LeafFirst(*child, list);
        list.push_back(child);
    }
}

int GetDepthInHierarchy(const Object& object) {
    return object.Parent() ? GetDepthInHierarchy(*object.Parent()) + 1 : 0;
}

std::strong_ordering GameObjectsHierarchySort(const Object& first, const Object& second) {
    // Vectors compare element by element, and a prefix comes first. So {0, 2} sorts before its
    // child {0, 2, 1}.
    return PlacesDownTo(first) <=> PlacesDownTo(second);
}

double GetGlobalHierarchyIndex(const Object& object) {
    const Ref<Object> parent = object.Parent();
    if (!parent) return object.SiblingIndex();
    // Adding 1 to both numbers keeps the share strictly between 0 and 1, so a child sorts after
    // its parent and before the parent's next sibling.
    const double share = (object.SiblingIndex() + 1.0) / (parent->ChildCount() + 1.0);
    // Each level adds a fraction ten times finer. Below the root with index 2, the second of three
    // children gets 2 + 2/4 = 2.5, and its only child gets 2.5 + 0.5/10 = 2.55.
    return GetGlobalHierarchyIndex(*parent) + share / std::pow(10.0f, float(GetDepthInHierarchy(*parent)));
}

}

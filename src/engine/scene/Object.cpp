/*
 * Keeps the tree of objects: links, copies, moves, switches and destroys them, and passes calls on
 * to their components. Siblings form a doubly linked list under their parent, and the roots of a
 * scene hang below a hidden top object. m_active caches whether an object and its ancestors are
 * switched on, so SetActive and MoveTo end in Refresh, which updates these flags before it runs
 * callbacks. Destroy only queues an object, while DestroyNow runs the last callbacks, unlinks the
 * tree and hands its objects to the World.
 */
#include "engine/scene/Object.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"
#include <algorithm>
#include <stdexcept>

namespace engine {

REGISTER_TYPE(Object);
DOWNLOADABLE(Object, SetActive, LocalScale, SetLocalScale);

// An object and all objects below it, parents first, with their components. The pointers stay valid even if a callback
// destroys objects, because memory is freed only at the end of the frame.
struct Object::Tree {
    // Walk visits children in sibling order, so the trees of an object and of its bare copy match
    // index by index. CopyAsleep relies on this.
    explicit Tree(const Object& root) {
        root.Walk(Include::Inactive, [this](Object& object) {
            objects.push_back(&object);
            components.insert(components.end(), object.m_components.begin(), object.m_components.end());
            return true;
        });
    }

    PooledList<Object*> objects;
    PooledList<Component*> components;
};

Object& Object::Make(std::string name, Ref<Object> parent) {
    auto& object = *new Object(std::move(name));
    object.Link(HolderFor(parent));
    if (parent && parent->m_leaving) object.Destroy();
    // A new object is switched on and has no components, so it can take over its parent's flag
    // without Refresh.
    object.m_active = object.m_parent->m_active;
    return object;
}

Object& Object::MakeTemplate(std::string name) { return Make(std::move(name), World::Present().m_templates); }

// Returns `parent`, or the hidden top object of the active scene if `parent` is null or being destroyed.
Object& Object::HolderFor(Ref<Object> parent) {
    return parent && !parent->m_leaving ? *parent : *Scene::ActiveScene().m_top;
}

Object::~Object() {
    // Children are not deleted here, because DestroyNow hands over each object of a tree
    // separately.
    for (Component* component : m_components) delete component;
    if (m_matrix) Memory::GiveBack(m_matrix, sizeof(Matrix));
}

Object& Object::Copy(Ref<Object> parent) const {
    Object& copy = CopyAsleep(parent);
    copy.Refresh();
    return copy;
}

Object& Object::Copy(const Vector3& position, const Quaternion& rotation, Ref<Object> parent) const {
    Object& copy = CopyAsleep(parent);
    // The pose is set before Refresh, so that the callbacks run by Refresh already find the copy
    // in its final place.
    copy.SetPose(position, rotation);
    copy.Refresh();
    return copy;
}

Object& Object::CopyAsleep(Ref<Object> parent) const {
    Object& copy = CopyBare();
    copy.m_name += "(Clone)";
    // Both lists are taken before the copy is linked. Otherwise a copy placed below its own
    // original would turn up in `from`.
    const Tree from(*this), to(copy);

    using Twins = std::pair<Tracked*, Tracked*>;
    PooledList<Twins> twins;
    for (std::size_t i = 0; i < from.objects.size(); ++i) twins.emplace_back(from.objects[i], to.objects[i]);
    for (std::size_t i = 0; i < from.components.size(); ++i) twins.emplace_back(from.components[i], to.components[i]);
    std::ranges::sort(twins);
    // Redirects a reference if its target was copied too. If A has the child B, a reference to B
    // leads to the copy of B, but one to an object outside A keeps its target. The binary search
    // needs `twins` sorted by original.
    const std::function pointIntoCopy = [&](void* field, const Shape& shape) {
        Tracked* target = shape.target(field);
        const auto twin = std::ranges::lower_bound(twins, target, {}, &Twins::first);
        if (twin != twins.end() && twin->first == target) shape.setTarget(field, twin->second);
    };
    for (std::size_t i = 0; i < from.components.size(); ++i) {
        const Type& type = to.components[i]->GetType();
        void* fields = DescribedPart(*to.components[i]);
        type.CopyFields(fields, DescribedPart(*from.components[i]));
        type.ForEachField(
            fields, [&](const Member& member, void* field) { ForEachReference(field, member.shape(), pointIntoCopy); });
    }

    // Link only now, because it may call OnHierarchyChanged on the parent, which should find the
    // copy's fields filled in.
    copy.Link(HolderFor(parent));
    if (parent && parent->m_leaving) copy.Destroy();
    for (Component* component : to.components) component->NoteLoaded();
    return copy;
}

// Copies the tree of objects. The components of the copy still have their default values.
Object& Object::CopyBare() const {
    // m_active is not copied and stays false, so that the later Refresh sees a change and wakes
    // the components.
    auto& copy = *new Object(m_name);
    copy.m_tag = m_tag;
    copy.m_layer = m_layer;
    copy.m_switchedOn = m_switchedOn;
    copy.m_downloaded = m_downloaded;
    copy.m_position = m_position;
    copy.m_rotation = m_rotation;
    copy.m_scale = m_scale;
    for (const Component* component : m_components) copy.Attach(component->GetType());
    // m_overridden tells which hooks the components override. Set it to 0 while the children are copied, so that
    // OnHierarchyChanged isn't called for each child.
    const std::uint8_t overridden = std::exchange(copy.m_overridden, 0);
    for (const Object* child = m_firstChild; child; child = child->m_next) child->CopyBare().Link(copy);
    copy.m_overridden = overridden;
    return copy;
}

void Object::Destroy() {
    // A second call finds m_marked set and does nothing, so an object is queued only once. It
    // stays linked to its parent until DestroyNow.
    if (m_leaving || std::exchange(m_marked, true)) return;
    World::Present().m_doomedObjects.push_back(this);
    if (m_parent) m_parent->Notify(HierarchyChange::Children);
}

void Object::DestroyNow() {
    if (m_leaving) return;
    const Ref<Object> self = this;
    const Tree tree(*this);
    // Set the flags in the whole tree before any callback runs. With m_leaving set, SetParent,
    // MoveTo and a nested DestroyNow return at once, so callbacks cannot move or destroy these
    // objects a second time.
    for (Object* object : tree.objects) {
        object->m_leaving = object->m_marked = true;
        object->m_active = false;
    }
    for (Component* component : tree.components) component->Refresh();
    for (Component* component : tree.components) component->Leave();
    if (!self) return; // a callback such as OnDisable has destroyed a parent, and this object with it

    Unlink();
    World& world = World::Present();
    for (Object* object : tree.objects) {
        for (Component* component : object->m_components) {
            world.m_stepsHaveGone |= component->m_type->overridden != 0;
            component->EndLife();
            component->m_object = nullptr;
        }
        object->EndLife();
        object->m_parent = object->m_firstChild = object->m_lastChild = object->m_previous = object->m_next = nullptr;
        world.m_gone.push_back(object);
    }
}

void Object::KeepAcrossScenes() { MoveTo(*Scene::Lasting().m_top, Keep::World); }

void Object::SetLayer(int layer) {
    if (layer < 0 || layer > 31) return LogError("{}: {} is no layer; they go from 0 to 31", m_name, layer);
    // The new layer changes what the object collides with. Report a move, so that nearby rigid bodies wake up.
    if (std::exchange(m_layer, layer) != layer && !m_moved) NoteMoved();
}

Object& Object::Top() const {
    const Object* object = this;
    while (object->m_parent) object = object->m_parent;
    return const_cast<Object&>(*object);
}

// Only the hidden top object knows its scene, so this climbs the whole chain of parents.
Ref<Scene> Object::GetScene() const { return Top().m_scene; }

std::string Object::Path() const { return Parent() ? m_parent->Path() + "/" + m_name : m_name; }

void Object::SetActive(bool active) {
    if (std::exchange(m_switchedOn, active) == active) return;
    if (m_parent) m_parent->Notify(HierarchyChange::Children);
    Refresh();
}

// Updates m_active of this object and of all objects below, and calls OnCreate, OnEnable or OnDisable where it has
// changed. Call this when the object was switched on or off, or has a new parent.
void Object::Refresh() {
    PooledList<Component*> changed;
    changed.reserve(16);
    UpdateActive(changed);
    // Create runs for all changed components before the first Refresh, so a component that is
    // being enabled can rely on the others having been created.
    for (Component* component : changed) component->Create();
    for (Component* component : changed) component->Refresh();
}

void Object::UpdateActive(PooledList<Component*>& changed) {
    const bool active = m_switchedOn && !m_leaving && (!m_parent || m_parent->m_active);
    // Objects below depend only on this flag, so the walk stops where it stays the same. Switching
    // on an object below an inactive parent therefore touches no component.
    if (std::exchange(m_active, active) == active) return;
    for (Component* component : m_components) changed.push_back(component);
    for (Object* child = m_firstChild; child; child = child->m_next) child->UpdateActive(changed);
}

Component& Object::Add(const Type& type) {
    Component& component = Attach(type);
    component.Create();
    component.Refresh();
    return component;
}

Component& Object::Attach(const Type& type) {
    if (!type.make || !type.IsA(Component::s_type))
        throw std::logic_error(type.name + " is no component that can be made");
    auto& component = dynamic_cast<Component&>(*type.make());
    component.m_object = this;
    component.m_type = &type;
    m_components.push_back(&component);
    // Detach doesn't clear these flags, so they may name a hook that no remaining component
    // overrides. Notify therefore also checks the type of each component.
    m_overridden |= type.overridden;
    return component;
}

void Object::Detach(Component& component) {
    std::erase(m_components, &component);
    component.EndLife();
    component.m_object = nullptr;
    World::Present().m_stepsHaveGone = true;
    World::Present().m_gone.push_back(&component);
}

void Object::SendValues(std::string_view operation, std::span<const Value> arguments) {
    if (!m_active) return;
    // Loops over a copy, because the called functions may add or remove components. A component
    // detached meanwhile has no m_object and is skipped.
    for (Component* component : PooledList<Component*>(m_components)) {
        if (!component->m_object) continue;
        const BoundMember bound = FindMember(*component, operation);
        if (!bound || bound.member->IsField()) continue;
        try {
            if (!bound.Call(arguments)) LogError("{}: the arguments do not fit {}", component->ToText(), operation);
        } catch (...) {
            LogCaught(fmt::format("{}\n{}", operation, component->ToText()));
        }
    }
}

void Object::SendBelow(std::string_view operation, std::span<const Value> arguments) {
    const Tree tree(*this);
    // An object that an earlier call has switched off or destroyed is inactive by now, and
    // SendValues skips it.
    for (Object* object : tree.objects) object->SendValues(operation, arguments);
}

Object& Object::Root() { return Parent() ? m_parent->Root() : *this; }

bool Object::IsBelow(const Object& ancestor) const {
    return this == &ancestor || (m_parent && m_parent->IsBelow(ancestor));
}

void Object::SetParent(Ref<Object> parent, Keep keep) {
    if (m_leaving) return;
    // Top() is the hidden top object, so the object becomes a root of its own scene, which need
    // not be the active one.
    if (!parent) return MoveTo(Top(), keep);
    if (parent->IsBelow(*this)) return LogError("{} cannot go below {}, which is below it", m_name, parent->m_name);
    if (parent->m_leaving) Destroy();
    else MoveTo(*parent, keep);
}

void Object::MoveTo(Object& parent, Keep keep) {
    if (m_leaving || &parent == m_parent) return;
    // m_scene is only set in a hidden top object, so this is true when a scene's last root goes to
    // another tree.
    if (Scene* scene = m_parent->m_scene; scene && !m_previous && !m_next && &parent.Top() != m_parent)
        scene->m_deserted = true;

    const bool keepsWorld = keep == Keep::World;
    // Read the world placement before Unlink and Link, because it is computed through the old
    // parent.
    const Vector3 position = keepsWorld ? Position() : m_position, scale = keepsWorld ? Scale() : m_scale;
    const Quaternion rotation = keepsWorld ? Rotation() : m_rotation;
    Unlink();
    Link(parent);
    if (!m_moved) NoteMoved();
    if (keepsWorld) {
        SetPose(position, rotation);
        SetScale(scale);
    }
    const HierarchyChange own = keepsWorld ? HierarchyChange::ParentKeepingWorld : HierarchyChange::Parent;
    Walk(Include::Inactive,
         [&](Object& object) { return object.Notify(&object == this ? own : HierarchyChange::Ancestor), true; });
    Refresh();
}

// Inserts this object before `before`, or as the last child if that is null. The object must be
// unlinked, and `before` must be a child of `parent`. With children A and B, linking X before B
// makes A the previous sibling of X, and X that of B.
void Object::Link(Object& parent, Object* before) {
    m_parent = &parent;
    m_next = before;
    m_previous = std::exchange(before ? before->m_previous : parent.m_lastChild, this);
    (m_previous ? m_previous->m_next : parent.m_firstChild) = this;
    parent.Notify(HierarchyChange::Children);
}

// Leaves m_parent set, so that SetSiblingIndex can link the object to the same parent again.
void Object::Unlink() {
    if (!m_parent) return;
    (m_previous ? m_previous->m_next : m_parent->m_firstChild) = m_next;
    (m_next ? m_next->m_previous : m_parent->m_lastChild) = m_previous;
    m_previous = m_next = nullptr;
    m_parent->Notify(HierarchyChange::Children);
}

void Object::Notify(HierarchyChange change) {
    if (!(m_overridden & Type::Hierarchy) || m_leaving) return;
    // The index is checked against the present size each time, because a hook may add or remove
    // components.
    for (std::size_t i = 0; i < m_components.size(); ++i)
        if (m_components[i]->m_type->overridden & Type::Hierarchy)
            m_components[i]->Call(&Component::OnHierarchyChanged, change);
}

// Counts back from the last child, so the cost grows with the number of children. With three
// children the last has index 2, which gives 3.
int Object::ChildCount() const { return m_lastChild ? m_lastChild->SiblingIndex() + 1 : 0; }

Ref<Object> Object::Child(int index) const {
    Object* child = index >= 0 ? m_firstChild : nullptr;
    for (; child && index > 0; --index) child = child->m_next;
    return child;
}

Ref<Object> Object::FindChild(std::string_view path) {
    if (path.empty()) return this;
    const std::string_view name = path.substr(0, path.find('/'));
    // For "Panel/Title" the rest is "Title". For "Title" alone, min(6, 5) gives an empty rest, and
    // the child itself is found. If one child named "Panel" has no "Title", the next of that name
    // is tried.
    const std::string_view rest = path.substr(std::min(name.size() + 1, path.size()));
    for (Object* child = m_firstChild; child; child = child->m_next)
        if (child->m_name == name)
            if (const Ref<Object> found = child->FindChild(rest)) return found;
    return {};
}

PooledList<Ref<Object>> Object::Children() const {
    PooledList<Ref<Object>> children;
    for (Object* child = m_firstChild; child; child = child->m_next) children.push_back(child);
    return children;
}

int Object::SiblingIndex() const {
    int index = 0;
    for (const Object* sibling = m_previous; sibling; sibling = sibling->m_previous) ++index;
    return index;
}

void Object::SetSiblingIndex(int index) {
    if (m_leaving || !m_parent) return;
    const int present = SiblingIndex();
    if (std::max(index, 0) == present || (index > present && !m_next)) return;
    Unlink();
    // The index counts the siblings without this object. Moving A to 1 in A, B, C leaves B, C, and
    // A goes before C, which gives B, A, C. An index past the end finds no child, so Link appends.
    Link(*m_parent, m_parent->Child(std::max(index, 0)).Get());
}

void Object::DetachChildren() {
    // Children() returns a copy of the list, since SetParent unlinks each child. A hook may have
    // destroyed a later child meanwhile, so each is tested.
    for (const Ref<Object>& child : Children())
        if (child) child->SetParent({});
}

}

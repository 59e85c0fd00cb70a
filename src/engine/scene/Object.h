#pragma once
#include "engine/maths/Vector.h"
#include "engine/scene/Component.h"
#include <string>
#include <string_view>

namespace engine {

class Scene;

// Whether a look-up also sees inactive objects.
enum class Include : bool { Active, Inactive };
// The placement that an object keeps when it gets a new parent: in the world, or relative to the parent.
enum class Keep : bool { World, Local };

// An object in a scene, with a name, a placement, components, and children that move with it. The scene owns it.
// A template is an object outside all scenes: it is only copied, and never becomes active.
class Object final : public Tracked {
public:
    // Makes an empty object as the last child of `parent`. If `parent` is null, the object becomes a root of the active
    // scene.
    static Object& Make(std::string name, Ref<Object> parent = {});
    static Object& MakeTemplate(std::string name);

    // Copies the object and all objects below it. References between these objects lead to the copies. The copy's name
    // ends in "(Clone)".
    Object& Copy(Ref<Object> parent = {}) const; // keeps the local placement
    Object& Copy(const Vector3& position, const Quaternion& rotation, Ref<Object> parent = {}) const;

    void Destroy(); // after all OnLateUpdate calls of this frame; until then the object works as before
    void DestroyNow();
    bool MarkedToGo() const { return m_marked; }
    void KeepAcrossScenes(); // moves the object into the scene that is never closed
    // True for objects from a downloaded bundle, and for their copies. Some components may do less on them.
    bool IsDownloaded() const { return m_downloaded; }
    void MarkDownloaded() { m_downloaded = true; }

    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string tag) { m_tag = std::move(tag); }
    int Layer() const { return m_layer; }
    void SetLayer(int layer);
    Ref<Scene> GetScene() const; // null for a template, which is in no scene and is only copied
    bool IsTemplate() const { return !GetScene(); }
    std::string Path() const; // "Page/SafeZone/Title"

    bool SwitchedOn() const { return m_switchedOn; } // ignores whether the object's ancestors are switched on
    bool Active() const { return m_active; }         // true if this object and all its ancestors are switched on
    // Switches the object on or off. Takes effect at once, also for all objects below it in the hierarchy.
    void SetActive(bool active);

    template <class T> T& Add() {
        static_assert(std::is_same_v<T, typename T::DescribedClass>, "each component has a DESCRIBE of its own");
        return static_cast<T&>(Add(T::s_type));
    }
    Component& Add(const Type& type);
    std::span<Component* const> Components() const { return m_components; } // in the order in which they were added

    // Finds a component by its class, a base class or an interface.
    template <class T> Ref<T> Find() const;
    template <class T> T& Get() const { return *Find<T>(); } // throws if there is no such component
    template <class T> T& FindOrAdd();
    // Searches this object first, then all objects below it, depth first.
    template <class T> Ref<T> FindBelow(Include include = Include::Active) const;
    // Searches this object first, then its ancestors, from the nearest up.
    template <class T> Ref<T> FindAbove(Include include = Include::Inactive) const;
    // Clears the list `found`, then fills it with all components of class T.
    template <class T, class A> void FindAll(std::vector<Ref<T>, A>& found) const;
    template <class T, class A>
    void FindAllBelow(std::vector<Ref<T>, A>& found, Include include = Include::Active) const;
    template <class T, class A>
    void FindAllAbove(std::vector<Ref<T>, A>& found, Include include = Include::Inactive) const;
    template <class T> PooledList<Ref<T>> FindAll() const;
    template <class T> PooledList<Ref<T>> FindAllBelow(Include include = Include::Active) const;

    // Calls the member function of this name on all components that have it. Does nothing if the object is inactive.
    template <class... Arguments> void Send(std::string_view operation, const Arguments&... arguments) {
        const std::array<Value, sizeof...(Arguments)> values{Value(arguments)...};
        SendValues(operation, values);
    }
    void SendValues(std::string_view operation, std::span<const Value> arguments);
    // Like Send, but calls the member function on this object and all objects below it.
    void SendBelow(std::string_view operation, std::span<const Value> arguments = {});

    // Returns null for a root object. A root's m_parent is the hidden top object of its scene, which has no m_parent.
    Ref<Object> Parent() const { return m_parent && m_parent->m_parent ? m_parent : nullptr; }
    Object& Root();
    // Without a parent, the object becomes a root of its scene.
    void SetParent(Ref<Object> parent, Keep keep = Keep::World);
    bool IsBelow(const Object& ancestor) const; // also true for the object itself
    // The order of children is also their order in drawing and layout.
    Ref<Object> FirstChild() const { return m_firstChild; }
    Ref<Object> NextSibling() const { return m_next; }
    int ChildCount() const;
    Ref<Object> Child(int index) const;
    // Finds a child by its name, or an object further down by a path such as "Panel/Title". Inactive objects count too.
    // An empty path finds this object.
    Ref<Object> FindChild(std::string_view path);
    // Returns a copy of the list, so that a loop over it may add and remove children.
    PooledList<Ref<Object>> Children() const;
    // Visits this object and all objects below it, depth first, until `visit` returns false. `visit` must not change
    // the hierarchy.
    template <class Visit> bool Walk(Include include, const Visit& visit) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void MoveFirst() { SetSiblingIndex(0); }
    void MoveLast() { SetSiblingIndex(INT32_MAX); }
    void DetachChildren();

    const Vector3& LocalPosition() const { return m_position; }
    const Quaternion& LocalRotation() const { return m_rotation; }
    const Vector3& LocalScale() const { return m_scale; }
    void SetLocalPosition(const Vector3& position) { Place(m_position, position); }
    void SetLocalRotation(const Quaternion& rotation) { Place(m_rotation, rotation); }
    void SetLocalScale(const Vector3& scale) { Place(m_scale, scale); }

    // The position in the world. World values are always up to date, even directly after a change.
    Vector3 Position() const { return m_parent ? m_parent->ToWorld(m_position) : m_position; }
    Quaternion Rotation() const;
    Vector3 Scale() const; // combined with the scales of all parents, along the object's own axes
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetScale(const Vector3& scale);
    void SetPose(const Vector3& position, const Quaternion& rotation);
    void LookAt(const Vector3& point, const Vector3& up = Direction::up);

    Vector3 Forward() const { return Rotation() * Direction::forward; }
    Vector3 Up() const { return Rotation() * Direction::up; }
    Vector3 Right() const { return Rotation() * Direction::right; }
    Vector3 ToWorld(Vector3 point) const {
        for (const Object* object = this; object->m_parent; object = object->m_parent)
            point = object->m_position + object->m_rotation * (object->m_scale * point);
        return point;
    }
    Vector3 ToLocal(const Vector3& point) const; // converts a point in the world; gives 0 along an axis with scale 0
    Vector3 DirectionToWorld(const Vector3& direction) const { return Rotation() * direction; }
    Vector3 DirectionToLocal(const Vector3& direction) const { return glm::conjugate(Rotation()) * direction; }
    // The matrix is cached until this object or one above it moves.
    const Matrix& LocalToWorld() const {
        if (m_moved) UpdateMatrix();
        return *m_matrix;
    }
    Matrix WorldToLocal() const;

    ~Object() override;

private:
    friend class Component;
    friend class Scene;
    friend class World;
    struct Tree;

    explicit Object(std::string name) : m_name(std::move(name)) {}
    template <class T> static T* Cast(Component* component);
    template <class T, class A> void Append(std::vector<Ref<T>, A>& found) const;
    template <class T> void Place(T& field, const T& value) {
        if (!m_moved && field == value) return;
        field = value;
        if (!m_moved) NoteMoved();
    }

    Component& Attach(const Type& type);
    void Detach(Component& component);
    Object& CopyAsleep(Ref<Object> parent) const;
    Object& CopyBare() const;
    static Object& HolderFor(Ref<Object> parent);
    Object& Top() const;
    void Link(Object& parent, Object* before = nullptr);
    void Unlink();
    void MoveTo(Object& parent, Keep keep);
    void Refresh();
    void UpdateActive(PooledList<Component*>& changed);
    void UpdateMatrix() const;
    void NoteMoved();
    void Notify(HierarchyChange change);

    // Keep the following members first and close together in memory, because they are read in every frame.
    mutable bool m_moved = true; // m_matrix is out of date, here and in all objects below
    bool m_active = false, m_switchedOn = true;
    // Flags of the hooks, such as OnMoved, that at least one of the object's components overrides.
    std::uint8_t m_overridden = 0;
    Object* m_parent = nullptr; // a root object has a hidden parent: Scene::m_top, or World::m_templates for a template
    Vector3 m_position{0}, m_scale{1};
    Quaternion m_rotation{1, 0, 0, 0};

    Object *m_firstChild = nullptr, *m_lastChild = nullptr, *m_previous = nullptr, *m_next = nullptr;
    PooledList<Component*> m_components; // deleted by ~Object
    mutable Matrix* m_matrix = nullptr;  // made by the first call of LocalToWorld; freed by ~Object
    Scene* m_scene = nullptr;            // only set in a scene's hidden top object
    std::string m_name, m_tag;
    std::uint8_t m_layer = 0;
    bool m_marked = false, m_leaving = false, m_downloaded = false;

    DESCRIBE(Object, void, SetActive, Destroy, LocalScale, SetLocalScale)
};

// Copies the component's object, and returns the component of the copy. `placement` is passed on to Object::Copy.
template <std::derived_from<Component> T, class... Placement> T& CopyOf(const T& component, Placement&&... placement) {
    const Object& original = component.GetObject();
    std::size_t index = 0;
    while (original.Components()[index] != &component) ++index;
    const Object& copy = original.Copy(std::forward<Placement>(placement)...);
    if (index >= copy.Components().size()) ThrowMissing();
    return dynamic_cast<T&>(*copy.Components()[index]);
}

inline Object& Component::GetObject() const {
    if (!m_object) ThrowMissing();
    return *m_object;
}

template <class T> T* Object::Cast(Component* component) {
    if constexpr (std::is_base_of_v<Component, T>)
        if constexpr (std::is_same_v<T, typename T::DescribedClass>)
            return component->m_type->IsA(T::s_type) ? static_cast<T*>(component) : nullptr;
    return dynamic_cast<T*>(component);
}

template <class Visit> bool Object::Walk(Include include, const Visit& visit) const {
    if (!visit(const_cast<Object&>(*this))) return false;
    for (const Object* child = m_firstChild; child; child = child->m_next)
        if ((include == Include::Inactive || child->m_switchedOn) && !child->Walk(include, visit)) return false;
    return true;
}

template <class T> Ref<T> Object::Find() const {
    for (Component* component : m_components)
        if (T* found = Cast<T>(component)) return found;
    return {};
}
template <class T> T& Object::FindOrAdd() {
    const Ref<T> found = Find<T>();
    return found ? *found : Add<T>();
}
template <class T> Ref<T> Object::FindBelow(Include include) const {
    Ref<T> found;
    Walk(include, [&](const Object& object) { return !(found = object.Find<T>()); });
    return found;
}
template <class T> Ref<T> Object::FindAbove(Include include) const {
    for (const Object* object = this; object; object = object->m_parent)
        if (include == Include::Inactive || object->m_active)
            if (const Ref<T> found = object->Find<T>()) return found;
    return {};
}

template <class T, class A> void Object::Append(std::vector<Ref<T>, A>& found) const {
    for (Component* component : m_components)
        if (T* match = Cast<T>(component)) found.push_back(match);
}
template <class T, class A> void Object::FindAll(std::vector<Ref<T>, A>& found) const {
    found.clear();
    Append(found);
}
template <class T, class A> void Object::FindAllBelow(std::vector<Ref<T>, A>& found, Include include) const {
    found.clear();
    Walk(include, [&](const Object& object) { return object.Append(found), true; });
}
template <class T, class A> void Object::FindAllAbove(std::vector<Ref<T>, A>& found, Include include) const {
    found.clear();
    for (const Object* object = this; object; object = object->m_parent)
        if (include == Include::Inactive || object->m_active) object->Append(found);
}
template <class T> PooledList<Ref<T>> Object::FindAll() const {
    PooledList<Ref<T>> found;
    Append(found);
    return found;
}
template <class T> PooledList<Ref<T>> Object::FindAllBelow(Include include) const {
    PooledList<Ref<T>> found;
    FindAllBelow(found, include);
    return found;
}

}

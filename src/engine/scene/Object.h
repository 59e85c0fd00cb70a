#pragma once
#include "engine/maths/Vector.h"
#include "engine/scene/Component.h"
#include <string>
#include <string_view>

namespace engine {

class Scene;

// Whether a look-up also sees inactive objects.
enum class Include : bool { Active, Inactive };
// What stays as it is when an object gets a new parent.
enum class Keep : bool { World, Local };

// A thing in a scene: a place, a name, components, and children that move along. Its scene owns it; everybody else
// holds a Ref. A template is an object outside all scenes, which never runs a hook and is there to be copied.
class Object final : public Tracked {
public:
    // An empty one, as the last child of its parent or as a root of the active scene.
    static Object& Make(std::string name, Ref<Object> parent = {});
    static Object& MakeTemplate(std::string name);

    // A copy of the whole tree, its name ending in "(Clone)". References inside the tree point into the copy.
    Object& Copy(Ref<Object> parent = {}) const; // with the same local placement
    Object& Copy(const Vector3& position, const Quaternion& rotation, Ref<Object> parent = {}) const;

    void Destroy(); // late in the frame; until then it is fully alive
    void DestroyNow();
    bool MarkedToGo() const { return m_marked; }
    void KeepAcrossScenes(); // moves a root into the scene that is never unloaded

    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    const std::string& Tag() const { return m_tag; }
    void SetTag(std::string tag) { m_tag = std::move(tag); }
    int Layer() const { return m_layer; }
    void SetLayer(int layer);
    Ref<Scene> GetScene() const; // none for a template
    bool IsTemplate() const { return !GetScene(); }
    std::string Path() const; // "Page/SafeZone/Title"

    // Activity. A change acts inside the call, on everything below.
    bool SwitchedOn() const { return m_switchedOn; } // its own flag
    bool Active() const { return m_active; }         // switched on, with all that is above it
    void SetActive(bool active);

    // Components. All look-ups go by class, base class or interface; lists are the caller's and are filled anew.
    template <class T> T& Add() {
        static_assert(std::is_same_v<T, typename T::DescribedClass>, "each component has a DESCRIBE of its own");
        return static_cast<T&>(Add(T::s_type));
    }
    Component& Add(const Type& type);
    std::span<Component* const> Components() const { return m_components; } // in the order of attachment

    template <class T> Ref<T> Find() const;
    template <class T> T& Get() const { return *Find<T>(); } // one that must be there
    template <class T> T& FindOrAdd();
    // On it and below: itself first, then depth first.
    template <class T> Ref<T> FindBelow(Include include = Include::Active) const;
    // On it and above, nearest first.
    template <class T> Ref<T> FindAbove(Include include = Include::Inactive) const;
    template <class T, class A> void FindAll(std::vector<Ref<T>, A>& found) const;
    template <class T, class A>
    void FindAllBelow(std::vector<Ref<T>, A>& found, Include include = Include::Active) const;
    template <class T, class A>
    void FindAllAbove(std::vector<Ref<T>, A>& found, Include include = Include::Inactive) const;
    template <class T> PooledList<Ref<T>> FindAll() const;
    template <class T> PooledList<Ref<T>> FindAllBelow(Include include = Include::Active) const;

    // Calls the described operation of this name on all components that have it. An inactive object hears nothing.
    template <class... Arguments> void Send(std::string_view operation, const Arguments&... arguments) {
        const std::array<Value, sizeof...(Arguments)> values{Value(arguments)...};
        SendValues(operation, values);
    }
    void SendValues(std::string_view operation, std::span<const Value> arguments);
    void SendBelow(std::string_view operation, std::span<const Value> arguments = {}); // to it and all below

    // Hierarchy. The order of children is drawing and layout order.
    Ref<Object> Parent() const { return m_parent && m_parent->m_parent ? m_parent : nullptr; }
    Object& Root();
    void SetParent(Ref<Object> parent, Keep keep = Keep::World); // none makes it a root of its scene
    bool IsBelow(const Object& ancestor) const;                  // or that very object
    Ref<Object> FirstChild() const { return m_firstChild; }
    Ref<Object> NextSibling() const { return m_next; }
    int ChildCount() const;
    Ref<Object> Child(int index) const;
    // By name or by a path with slashes, inactive ones too. The empty path is the object itself.
    Ref<Object> FindChild(std::string_view path);
    // The children as they are now: the loop may change them.
    PooledList<Ref<Object>> Children() const;
    // Visits it and all below, depth first, until `visit` answers false. The visit must not change the hierarchy.
    template <class Visit> bool Walk(Include include, const Visit& visit) const;
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void MoveFirst() { SetSiblingIndex(0); }
    void MoveLast() { SetSiblingIndex(INT32_MAX); }
    void DetachChildren();

    // Placement. Everything derived is exact in the statement after a write.
    const Vector3& LocalPosition() const { return m_position; }
    const Quaternion& LocalRotation() const { return m_rotation; }
    const Vector3& LocalScale() const { return m_scale; }
    void SetLocalPosition(const Vector3& position) { Place(m_position, position); }
    void SetLocalRotation(const Quaternion& rotation) { Place(m_rotation, rotation); }
    void SetLocalScale(const Vector3& scale) { Place(m_scale, scale); }

    Vector3 Position() const { return m_parent ? m_parent->ToWorld(m_position) : m_position; }
    Quaternion Rotation() const;
    Vector3 Scale() const; // along its own axes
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
    Vector3 ToLocal(const Vector3& point) const; // 0 along an axis whose scale is 0
    Vector3 DirectionToWorld(const Vector3& direction) const { return Rotation() * direction; }
    Vector3 DirectionToLocal(const Vector3& direction) const { return glm::conjugate(Rotation()) * direction; }
    // Kept until something moves.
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

    // What every step reads stands first.
    mutable bool m_moved = true; // since the matrix was worked out; then so has everything below
    bool m_active = false, m_switchedOn = true;
    std::uint8_t m_overridden = 0; // by any of its components
    Object* m_parent = nullptr;    // roots hang below a hidden top: their scene's, or that of the templates
    Vector3 m_position{0}, m_scale{1};
    Quaternion m_rotation{1, 0, 0, 0};

    Object *m_firstChild = nullptr, *m_lastChild = nullptr, *m_previous = nullptr, *m_next = nullptr;
    PooledList<Component*> m_components; // owned
    mutable Matrix* m_matrix = nullptr;  // owned; most objects are never asked for it
    Scene* m_scene = nullptr;            // of a top
    std::string m_name, m_tag;
    std::uint8_t m_layer = 0;
    bool m_marked = false, m_leaving = false;

    DESCRIBE(Object, void, SetActive, Destroy, LocalScale, SetLocalScale)
};

// Copies the component's object and answers with the copy's same component. The placement is that of Object::Copy.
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

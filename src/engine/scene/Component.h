#pragma once
#include "engine/base/Routine.h"
#include "engine/base/Type.h"

namespace engine {

class Object;

// The changes that OnHierarchyChanged reports to the components of an object.
enum class HierarchyChange : std::uint8_t {
    Parent,             // the object has a new parent, and may have moved in the world
    ParentKeepingWorld, // the object has a new parent, but has not moved in the world
    Ancestor,           // an object further up has a new parent
    Children,           // a child was added, removed, reordered, switched on or off, or marked for destruction
};

// Base class of everything that gives an Object its behaviour. Subclasses override the hooks that they need, such as
// OnCreate or OnUpdate. An exception in a hook is logged and ends only that call.
class Component : public Tracked {
public:
    Object& GetObject() const; // throws once the component has been removed or destroyed
    const Type& GetType() const { return *m_type; }
    const std::string& Name() const; // the name of the object that has this component
    std::string ToText() const;      // object and class, such as "Gate (Door)"

    bool Enabled() const { return m_enabled; }
    void SetEnabled(bool enabled);
    bool Active() const { return m_active; } // true if the component is enabled and its object is active
    bool Created() const { return m_created; }

    // Removes this component later in this frame, after all OnLateUpdate calls. The object stays.
    void Remove();
    // Removes this component at once. The object stays.
    void RemoveNow();

    // Runs the routine up to its first wait. The routine is stopped when the object becomes inactive.
    Ref<Running> StartRoutine(Routine routine);
    void StopRoutines() { engine::StopRoutines(*this); }

    // Must be called after the component's fields have been loaded or copied.
    void NoteLoaded() { Call(&Component::OnLoaded); }
    // Must be called after fields of this component were set by name, for example by an animation clip.
    void NoteValuesWritten() { Call(&Component::OnValuesWritten); }

protected:
    virtual void OnCreate() {} // once, when the object first becomes active, even if the component is disabled
    virtual void OnEnable() {}
    virtual void OnStart() {} // once, before the first update
    virtual void OnFixedUpdate() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {} // once, when the component or its object is destroyed; only if OnCreate was called

    // Called when the application gains or loses focus, if the object is active.
    virtual void OnFocus(bool /*gained*/) {}
    // Called when the application is paused or resumed, if the object is active.
    virtual void OnPause(bool /*paused*/) {}
    // Called when the game quits, if the object is active.
    virtual void OnQuit() {}

    // Called after fields of this component were set by name, for example by an animation clip.
    virtual void OnValuesWritten() {}

    // Called before OnCreate when the object was loaded or copied, even if the object is inactive or a template. Only
    // engine components may override OnLoaded(), because it must not change the hierarchy.
    virtual void OnLoaded() {}
    // Called when the object or one of its ancestors has moved. After a call, further moves cause no calls until the
    // new position has been read with Object::LocalToWorld(). Only engine components may override this, see OnLoaded.
    virtual void OnMoved() {}
    // Called when the hierarchy around the object has changed. Only engine components may override this, see OnLoaded.
    virtual void OnHierarchyChanged(HierarchyChange) {}

private:
    friend class Object;
    friend class World;
    template <class... Arguments> void Call(void (Component::*hook)(Arguments...), Arguments... arguments) {
        try {
            (this->*hook)(arguments...);
        } catch (...) {
            LogCaught(ToText());
        }
    }
    bool ShouldRun() const;
    void Create();
    void Refresh();
    void Leave();

    Object* m_object = nullptr;
    const Type* m_type = nullptr;
    bool m_enabled = true, m_created = false, m_active = false, m_started = false, m_leaving = false;
    // m_joining: the component has become active, but is not updated yet. m_steps: the World calls the component's
    // update hooks, such as OnUpdate, in each frame.
    bool m_joining = false, m_steps = false;

    DESCRIBE(Component, void, m_enabled, SetEnabled)
};

}

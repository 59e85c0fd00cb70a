#pragma once
#include "engine/base/Routine.h"
#include "engine/base/Type.h"

namespace engine {

class Object;

// What has happened around an object, for components that keep something worked out from the hierarchy.
enum class HierarchyChange : std::uint8_t {
    Parent,             // it has a new parent and kept its local values
    ParentKeepingWorld, // it has a new parent and kept its place in the world
    Ancestor,           // an object above it has a new parent
    Children,           // one has come, gone, moved among its siblings, been switched on or off or marked to go
};

// What an object does; its object owns it. A component overrides the hooks and steps that it needs: a step that it
// leaves out costs nothing. An error in one of them is logged and ends only that call.
class Component : public Tracked {
public:
    Object& GetObject() const; // throws once it has gone
    const Type& GetType() const { return *m_type; }
    const std::string& Name() const; // of its object
    std::string ToText() const;      // "Gate (Door)"

    bool Enabled() const { return m_enabled; }
    void SetEnabled(bool enabled);
    bool Active() const { return m_active; } // enabled, on an active object
    bool Created() const { return m_created; }

    // This component alone, not its object: late in the frame, or inside the call.
    void Remove();
    void RemoveNow();

    // Runs it up to its first wait. It ends when the object becomes inactive, if not before.
    Ref<Running> StartRoutine(Routine routine);
    void StopRoutines() { engine::StopRoutines(*this); }

    // For whoever has written described fields from outside: loaders; clips and bindings.
    void NoteLoaded() { Call(&Component::OnLoaded); }
    void NoteValuesWritten() { Call(&Component::OnValuesWritten); }

protected:
    virtual void OnCreate() {} // once, when its object is first active; also if the component is switched off
    virtual void OnEnable() {}
    virtual void OnStart() {} // once, before its first step
    virtual void OnFixedUpdate() {}
    virtual void OnUpdate() {}
    virtual void OnLateUpdate() {}
    virtual void OnDisable() {}
    virtual void OnDestroy() {} // once, if OnCreate ran

    // Notices of the application, on active objects.
    virtual void OnFocus(bool /*gained*/) {}
    virtual void OnPause(bool /*paused*/) {}
    virtual void OnQuit() {}

    // A clip or a binding has changed described fields.
    virtual void OnValuesWritten() {}

    // The next three are for the engine's own components. They come on inactive objects and templates too, and must
    // not change the hierarchy.
    // Authored or copied fields are in place in the whole tree; from top to bottom, before any OnCreate.
    virtual void OnLoaded() {}
    // The object or one above it has moved. It comes once, and again only after Object::LocalToWorld() has been read.
    virtual void OnMoved() {}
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
    bool m_joining = false, m_steps = false; // waits for its first step since it was enabled; takes the steps

    DESCRIBE(Component, void, m_enabled, SetEnabled)
};

}

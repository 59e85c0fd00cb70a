#pragma once
#include "core/systems/HasInstance.h"
#include "core/systems/ISystem.h"

namespace Quovell {

// What all scene singletons share, whatever their class.
class SingletonComponent : public Component, public ISystem {
protected:
    // Registers this as a system. If the place is taken it reports that, destroys its own object and answers false.
    bool TakePlace(const std::string& className, Ref<Component> holder);
    void LeavePlace();
};

// The base of a component of which one exists at a time. It comes from a scene or a template, is a registered system
// while it lives, and a second one destroys itself. Overrides of the two hooks call those of this class first.
// Singletons that have much in common name their own SingletonComponent as the base.
template <class T, class Base = SingletonComponent> class MonoSingleton : public Base, public HasInstance<T> {
public:
    static bool NotNull() { return bool(s_instance); }
    static bool IsNull() { return !s_instance; }
    static Routine WaitOnInstance() { co_await Until(&NotNull); }

    // Destroys the instance's object inside the call.
    void DestroyInstance() {
        this->LeavePlace();
        s_instance->GetObject().DestroyNow();
    }

protected:
    using HasInstance<T>::s_instance;

    // False for a duplicate, which lives until the end of the frame.
    bool IsInstance() const { return s_instance.Get() == this; }

    void OnCreate() override {
        if (this->TakePlace(FullName<T>(), s_instance)) s_instance = static_cast<T*>(this);
    }
    void OnDestroy() override {
        if (!IsInstance()) return;
        this->LeavePlace();
        s_instance = nullptr;
    }
};

}

using Quovell::MonoSingleton;

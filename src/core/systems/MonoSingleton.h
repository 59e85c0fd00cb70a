#pragma once
#include "core/systems/HasInstance.h"
#include "core/systems/ISystem.h"

namespace Quovell {

// Registers `component` as the singleton, and returns true. If there already is a singleton (`holder`), logs an error,
// destroys the object of `component`, and returns false.
bool RegisterSingleton(Component& component, Ref<ISystem> system, const std::string& className, Ref<Component> holder);
void UnregisterSingleton(const ISystem& system);

// Base of a singleton that extends another component class, such as a dialog.
template <class ComponentClass> class SingletonOf : public ComponentClass, public ISystem {};
using SingletonComponent = SingletonOf<Component>;

// Base of a component that may exist only once: a second one destroys its object. Overrides of OnCreate and OnDestroy
// must first call those of MonoSingleton.
template <class T, class Base = SingletonComponent> class MonoSingleton : public Base, public HasInstance<T> {
public:
    static bool NotNull() { return bool(s_instance); }
    static bool IsNull() { return !s_instance; }
    static Routine WaitOnInstance() { co_await Until(&NotNull); }

    // Destroys the object at once, not at the end of the frame.
    void DestroyInstance() {
        UnregisterSingleton(*this);
        s_instance->GetObject().DestroyNow();
    }

protected:
    using HasInstance<T>::s_instance;

    // False for a rejected duplicate, which still exists until the end of the frame.
    bool IsInstance() const { return s_instance.Get() == this; }

    void OnCreate() override {
        if (RegisterSingleton(*this, this, FullName<T>(), s_instance)) s_instance = static_cast<T*>(this);
    }
    void OnDestroy() override {
        if (!IsInstance()) return;
        UnregisterSingleton(*this);
        s_instance = nullptr;
    }
};

}

using Quovell::MonoSingleton;

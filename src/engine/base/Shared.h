#pragma once
#include <utility>

namespace engine {

namespace detail {
template <class T> inline T* sharedInstance = nullptr;
void KeepShared(void (*destroy)());

template <class T> [[gnu::noinline]] T& MakeShared() {
    sharedInstance<T> = new T;
    KeepShared([] { delete std::exchange(sharedInstance<T>, nullptr); });
    return *sharedInstance<T>;
}
}

// Returns the only T, which is created at the first call and destroyed with the World. Use Shared() in place of static
// variables, so that every test starts with fresh state. Main thread only.
template <class T> T& Shared() {
    return detail::sharedInstance<T> ? *detail::sharedInstance<T> : detail::MakeShared<T>();
}

// Returns null if Shared<T>() was never called, or if the object is already destroyed. For use in destructors.
template <class T> T* SharedIfMade() { return detail::sharedInstance<T>; }

// Destroys all Shared objects, in the reverse order of their creation. Called by the World after it has destroyed its
// scenes.
void DestroyShared();

}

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

// The one T of the present world, made at its first use: the home of all that would else be a static variable, so that
// every test starts afresh. For the main thread.
template <class T> T& Shared() {
    return detail::sharedInstance<T> ? *detail::sharedInstance<T> : detail::MakeShared<T>();
}

// The same, but none where nobody has asked for it yet or it has gone already: for destructors.
template <class T> T* SharedIfMade() { return detail::sharedInstance<T>; }

// Destroys them all, the youngest first. The world does it after its scenes have gone.
void DestroyShared();

}

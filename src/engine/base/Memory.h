#pragma once
#include <cstddef>
#include <vector>

// The pool of the main thread. It keeps things of one size side by side: scattered over a heap that has been in use,
// they make a frame ten times as long.
namespace engine::Memory {

void* Take(std::size_t size);
void GiveBack(void* memory, std::size_t size) noexcept;

template <class T> struct Allocator {
    using value_type = T;
    Allocator() = default;
    template <class U> Allocator(const Allocator<U>&) {}
    T* allocate(std::size_t count) { return static_cast<T*>(Take(count * sizeof(T))); }
    void deallocate(T* memory, std::size_t count) noexcept { GiveBack(memory, count * sizeof(T)); }
    bool operator==(const Allocator&) const = default;
};

}

namespace engine {

// A list for the length of a call, or a short one in an object: once the pool is warm it leaves the heap alone.
template <class T> using PooledList = std::vector<T, Memory::Allocator<T>>;

}

#pragma once
#include <cstddef>
#include <vector>

// The memory pool of the main thread. It keeps blocks of one size close together. If they were scattered over the heap,
// a frame would take ten times as long.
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

// A vector that takes its memory from the pool, which reuses freed blocks. Use it for temporary lists, and for short
// lists in objects.
template <class T> using PooledList = std::vector<T, Memory::Allocator<T>>;

}

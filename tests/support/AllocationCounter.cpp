/*
 * Replaces the global new and delete of the program with malloc and free, and counts allocations
 * per thread.
 */
#include "support/AllocationCounter.h"
#include <cstdlib>
#include <new>

static thread_local std::size_t s_allocations = 0;

void* operator new(std::size_t size, const std::nothrow_t&) noexcept {
    ++s_allocations;
    // malloc(0) may return null, which would pass for a failure.
    return std::malloc(size ? size : 1);
}
// Goes through the form above, which does the counting, so an allocation counts once.
void* operator new(std::size_t size) {
    if (void* memory = operator new(size, std::nothrow)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

AllocationCounter::AllocationCounter() : m_start(s_allocations) {}
std::size_t AllocationCounter::Count() const { return s_allocations - m_start; }

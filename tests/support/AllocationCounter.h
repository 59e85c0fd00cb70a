#pragma once
#include <cstddef>

// Counts the heap allocations that this thread has made with `new` since the counter was created.
class AllocationCounter {
public:
    AllocationCounter();
    std::size_t Count() const;

private:
    std::size_t m_start;
};

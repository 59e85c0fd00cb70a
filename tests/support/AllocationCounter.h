#pragma once
#include <cstddef>

// Counts what this thread takes from the heap with `new`, from its own making on.
class AllocationCounter {
public:
    AllocationCounter();
    std::size_t Count() const;

private:
    std::size_t m_start;
};

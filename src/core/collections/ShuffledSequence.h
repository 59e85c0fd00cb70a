#pragma once
#include "core/Engine.h"

// Lets a range-based loop visit elements in random order. If you change this class, don't change how many random
// numbers it draws: other code uses the same generator, and would get other numbers.
template <class T> class ShuffledSequence {
public:
    class Iterator {
    public:
        using value_type = T;
        using difference_type = std::ptrdiff_t;

        Iterator(std::vector<T> elements, RandomGenerator& random)
            : m_remaining(std::move(elements)), m_random(&random) {
            Draw();
        }

        const T& operator*() const { return m_remaining[m_drawn]; }
        Iterator& operator++() {
            std::ranges::swap(m_remaining[m_drawn], m_remaining.back());
            m_remaining.pop_back();
            Draw();
            return *this;
        }
        void operator++(int) { ++*this; }
        bool operator==(std::default_sentinel_t) const { return m_remaining.empty(); }

    private:
        void Draw() { m_drawn = m_remaining.size() > 1 ? m_random->Next(int(m_remaining.size())) : 0; }

        std::vector<T> m_remaining;
        RandomGenerator* m_random;
        int m_drawn = 0;
    };

    ShuffledSequence(std::vector<T> elements, RandomGenerator& random)
        : m_elements(std::move(elements)), m_random(&random) {}

    Iterator begin() const { return {m_elements, *m_random}; }
    std::default_sentinel_t end() const { return {}; }

private:
    std::vector<T> m_elements;
    RandomGenerator* m_random;
};

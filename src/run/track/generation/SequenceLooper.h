#pragma once
#include <functional>
#include <vector>

// An endless sequence of values. Whenever a list of values has been used up, a function supplies the next list.
template <class T> class SequenceLooper {
public:
    using Run = std::vector<T>;

    explicit SequenceLooper(std::function<Run()> nextRun) : m_nextRun(std::move(nextRun)) {}

    // Moves to the next value. Call this before the first call of Current(). Never returns if the callback `nextRun`
    // always returns an empty list.
    void Advance() {
        for (++m_place; m_place >= m_run.size(); m_place = 0) m_run = m_nextRun();
    }
    const T& Current() const { return m_run.at(m_place); }

private:
    std::function<Run()> m_nextRun;
    Run m_run;
    std::size_t m_place = 0;
};

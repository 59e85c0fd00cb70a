#pragma once
#include <functional>
#include <vector>

// Makes an endless stream out of runs. It asks for the next run only when it has to step past the end of the last.
template <class T> class SequenceLooper {
public:
    using Run = std::vector<T>;

    explicit SequenceLooper(std::function<Run()> nextRun) : m_nextRun(std::move(nextRun)) {}

    // Also before the first Current. Runs must not all be empty.
    void Advance() {
        for (++m_place; m_place >= m_run.size(); m_place = 0) m_run = m_nextRun();
    }
    const T& Current() const { return m_run.at(m_place); }

private:
    std::function<Run()> m_nextRun;
    Run m_run;
    std::size_t m_place = 0;
};

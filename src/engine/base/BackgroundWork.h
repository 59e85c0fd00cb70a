#pragma once
#include "engine/base/Clock.h"
#include <concepts>
#include <future>

namespace engine {

// Runs a long calculation on a thread of its own. The function must not use objects of the game and must not log. The
// destructor waits until the function has returned.
//
//     BackgroundWork reading([text] { return Read(text); });
//     co_await reading;
//     Use(reading.Take());
template <std::invocable Work> class BackgroundWork {
public:
    explicit BackgroundWork(Work work) : m_result(std::async(std::launch::async, std::move(work))) {}

    // If Clock::Repeatable() is true, as in tests, first waits until the work is finished, so that it takes the same
    // number of frames each time.
    bool Done() const {
        if (Clock::Repeatable()) m_result.wait();
        return m_result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    }
    // Returns the result, or throws the exception that the work has thrown. Call this once only.
    std::invoke_result_t<Work> Take() { return m_result.get(); }

private:
    std::future<std::invoke_result_t<Work>> m_result;
};

}

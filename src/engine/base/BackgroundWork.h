#pragma once
#include "engine/base/Clock.h"
#include <concepts>
#include <future>

namespace engine {

// Something that would take longer than a frame, on a thread of its own. It may use nothing that belongs to the game,
// and logs nothing. Whoever started it and goes first waits for its end.
//
//     BackgroundWork reading([text] { return Read(text); });
//     co_await reading;
//     Use(reading.Take());
template <std::invocable Work> class BackgroundWork {
public:
    explicit BackgroundWork(Work work) : m_result(std::async(std::launch::async, std::move(work))) {}

    // In a repeatable run asking waits for it, whose speed must not change the course of the frames.
    bool Done() const {
        if (Clock::Repeatable()) m_result.wait();
        return m_result.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    }
    // Once, when it is done. Throws what the work has thrown.
    std::invoke_result_t<Work> Take() { return m_result.get(); }

private:
    std::future<std::invoke_result_t<Work>> m_result;
};

}

/*
 * Keeps a bounded record of calls and a queue of answers, which Deliver empties from the front
 * during the Answers stage.
 */
#include "online/platform/ServiceCalls.h"

ServiceCalls::ServiceCalls() { World::During(Stage::Answers, Bind<&ServiceCalls::Deliver>(this)); }

void ServiceCalls::Record(Call call) {
    std::deque<Call>& recorded = Shared<ServiceCalls>().m_recorded;
    // At 256 calls the oldest makes room for the new one.
    if (recorded.size() == keptCalls) recorded.pop_front();
    recorded.push_back(std::move(call));
}

void ServiceCalls::Answer(Callback<void()> answer) {
    Shared<ServiceCalls>().m_pending.push_back({Clock::Frame(), answer});
}

void ServiceCalls::Deliver() {
    // An answer requested during delivery carries the current frame number, so the loop stops
    // there and leaves it for a later frame.
    while (!m_pending.empty() && m_pending.front().askedInFrame < Clock::Frame()) {
        const Callback<void()> answer = m_pending.front().answer;
        // Removed before it runs, so an answer that throws is not delivered again and those behind
        // it still get their turn.
        m_pending.pop_front();
        try {
            answer();
        } catch (const std::exception&) {
            LogCaught("the answer of a service");
        }
    }
}
